using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The player's current season. After its end, the module keeps it for the final awards and a last chance to buy the golden pass.</summary>
[ModuleVersion(3)]
public sealed partial class SeasonPass : Module<SeasonPass>, IServerEventObserver<Inventory.Transaction>,
    IServerEventObserver<PromoProgress.CompleteEvent>, IServerAsyncEventObserver<Status.NewSessionEvent>
{
    /// <summary>The player's progress in the current season, or null between two seasons.</summary>
    public SeasonPassProgress? progress { get; internal set; }

    public bool IsActive => progress != null;

    public bool IsActiveNotCompleted => progress is { completed: false };

    public bool CanReceiveFinalAwards => progress is { completed: true };

    public Timestamp EndTime => progress?.endTime ?? Timestamp.Null;

    public bool CanBeCompleted => progress is { CanBeCompleted: true };

    public bool CanStartLongTermQuests => progress is { completed: false, CanStartLongTermQuests: true };

    /// <summary>Whether there are awards of completed stages that the player hasn't received yet.</summary>
    public bool HasAnyRewards => progress is { } season
        && (season.IsAnyAwardLeft(isGolden: false) || season.IsAnyAwardLeft(isGolden: true) && season.HasGoldenPass);

    public bool IsActiveSP(ItemId season) => progress is { } active && active.data.itemId == season;

    /// <summary>Returns whether a quest may advance now. Quests of the season stop when they are done, daily quests also when the next ones start.</summary>
    /// <remarks>This method is called for every quest after many actions of the player, so it allocates nothing.</remarks>
    public bool CanUpdateQuestProgress(QuestProgress quest)
    {
        if (progress is not { completed: false } season)
            return true;
        if (season.dailyQuests.GetState(quest.questId) is { } daily)
            return season.dailyQuests.CanUpdateProgress(daily);
        return !season.activeLongTermQuests.Contains(quest.questId) || !quest.CanComplete;
    }

    public override void Deserialize(SerializeMode mode)
    {
        closedRuns ??= [];
        closedRuns.RemoveAll(run => run is null);
        // The season's record no longer exists, so its stages and quests don't exist either.
        if (progress is { data: null })
            progress = null;
        progress?.Repair();
        // On the client, the update of this module can arrive before that of the Quests module. The season must keep the quests that are still missing there.
        if (mode != SerializeMode.ClientUpdate)
            progress?.DropLostQuests();
    }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        if (progress is not { } season)
            return;
        int storedVersion = v; // Module.v, which only changes after the migration. The parameter "version" is the new one.

        // Profiles didn't contain this number at first. Players who already had daily quests don't get the easier ones of the first days again.
        if (storedVersion < 1 && season.dailyQuests is { day: >= 1, generationsCount: 0 } quests)
            quests.generationsCount = season.data.dailyQuestsGeneratorData.initialQuests;

        // Up to version 1, profiles can contain a wrong entry for the normal award of the first stage.
        if (storedVersion < 2)
            season.compensatedAwards.RemoveAll(award => award == (0, false));

        // Up to version 2, profiles didn't contain the run to which the season belongs.
        season.SetSchedule();
    }

    /// <summary>Gives the player all awards of completed stages that weren't collected yet.</summary>
    /// <remarks>Don't confuse this method with <see cref="SeasonPassProgress.GetAvailableAwards"/>, which only lists these awards.</remarks>
    void GetAvailableAwards()
    {
        var season = progress!;
        var stages = season.data.awardsData.awards;
        for (int stage = 0; stage < stages.Length && stage <= season.lastCompletedStage; stage++)
            foreach (bool isGolden in (ReadOnlySpan<bool>)[false, true])
                if ((!isGolden || season.HasGoldenPass) && !season.IsReceived(stage, isGolden))
                    season.ReceiveAward(stages[stage], stage, isGolden);
        season.awardsRecieved = true;
    }

    /// <summary>Gives the remaining awards and closes the season. If the golden pass is still worth buying, <see cref="Finish"/> closes it later.</summary>
    void GiveFinalAwards()
    {
        bool lastChance = progress!.HasLastChance;
        GetAvailableAwards();
        if (!lastChance)
            FinishSeason();
    }

    /// <summary>Closes the season and removes its points and golden pass from the wallet.</summary>
    /// <remarks>The progress is stored, because the same run can start again if it was closed only because the device's clock was ahead.</remarks>
    void FinishSeason()
    {
        var season = progress!;
        // The event must be raised first, because its observers still need the season and its golden pass.
        DispatchServerEvent(new SeasonFinishedEvent());
        RememberRun();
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
