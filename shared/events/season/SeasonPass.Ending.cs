namespace Corvane.Modules;

// Gives the last awards of a season and closes it. The requests in SeasonPass.Requests.cs call these methods, and explain the order.
public sealed partial class SeasonPass
{
    /// <summary>Gives the player all awards of completed stages that weren't collected yet.</summary>
    /// <remarks>The method of the same name in <see cref="SeasonPassProgress"/> only lists these awards.</remarks>
    static void GetAvailableAwards(SeasonPassProgress season)
    {
        var stages = season.data.awardsData.awards;
        for (int stage = 0; stage < stages.Length && stage <= season.lastCompletedStage; stage++)
        {
            if (!season.IsReceived(stage, isGolden: false))
                season.ReceiveAward(stages[stage], stage, isGolden: false);
            if (season.HasGoldenPass && !season.IsReceived(stage, isGolden: true))
                season.ReceiveAward(stages[stage], stage, isGolden: true);
        }
        season.awardsRecieved = true;
    }

    /// <summary>Gives the remaining awards and closes the season. If the golden pass is still worth buying, <see cref="Finish"/> closes it later.</summary>
    void GiveFinalAwards(SeasonPassProgress season)
    {
        bool lastChance = season.HasLastChance; // Must be read before the awards are given, because it is always false after that.
        GetAvailableAwards(season);
        if (!lastChance)
            FinishSeason(season);
    }

    /// <summary>Closes the season and removes its points and golden pass from the wallet.</summary>
    /// <remarks>The progress is stored, because the same run can start again if it was closed only because the device's clock was ahead.</remarks>
    void FinishSeason(SeasonPassProgress season)
    {
        // The event must be raised first, because its observers still need the season and its golden pass.
        DispatchServerEvent(new SeasonFinishedEvent());
        RememberRun(season);
        var info = new TransactionInfo(TransactionSource.SeasonPassStageFinish, season.data.itemId);
        Inventory.Instance.SpendAll(ItemStack.SpecialItem(season.data.pointsItem, 1), info);
        // Takes only one golden pass. If the store was slow and the player has paid for two, the other one is for the next season.
        if (season.HasGoldenPass)
            Inventory.Instance.Spend(ItemStack.SpecialItem(season.data.goldenPassItem, 1), info);
        AnalyticsEvent.SeasonPassFinal(season.data, season.PlayerTimeFromStart, finished: true).ServerTrack();
        progress = null;
    }

    /// <summary>Removes the quests and perks of an old season that was never closed. Otherwise, they would conflict with the new season.</summary>
    void DropOldSeason()
    {
        progress?.RemoveQuests();
        // If the source of a perk no longer exists, it may have been the old season.
        foreach (var source in Perks.InstanceReadonly.active.Values.Select(perk => perk.source).Distinct().ToArray())
            if (GameData.As<GameItem>(source) is null or SeasonPassData)
                Perks.Instance.RemovePerks(source);
    }
}
