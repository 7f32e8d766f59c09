using MongoDB.Bson;

namespace Corvane.Modules;

/// <summary>The player's season. One that is over stays until its last awards are given.</summary>
[ModuleVersion(3)]
public sealed partial class SeasonPass : Module<SeasonPass>, IServerEventObserver<Inventory.Transaction>,
    IServerEventObserver<PromoProgress.CompleteEvent>, IServerAsyncEventObserver<Status.NewSessionEvent>
{
    /// <summary>None between seasons.</summary>
    public SeasonPassProgress? progress { get; internal set; }

    public bool IsActive => progress != null;

    public bool IsActiveNotCompleted => progress is { completed: false };

    public bool CanReceiveFinalAwards => progress is { completed: true };

    public Timestamp EndTime => progress?.endTime ?? Timestamp.Null;

    public bool CanBeCompleted => progress is { CanBeCompleted: true };

    public bool CanStartLongTermQuests => progress is { completed: false, CanStartLongTermQuests: true };

    /// <summary>There is something to take.</summary>
    public bool HasAnyRewards => progress is { } season
        && (season.receivedAwardIndexes.Count <= season.lastCompletedStage
            || season.receivedGoldAwardIndexes.Count <= season.lastCompletedStage && season.HasGoldenPass);

    public bool IsActiveSP(ItemId season) => progress is { } active && active.data.itemId == season;

    /// <summary>The quest may count now. Seasons hold back their own: those of other days, and those that are done.</summary>
    /// <remarks>Asked for each quest whenever something happens, so it doesn't allocate.</remarks>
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
        // Its stages and quests went with the season's record.
        if (progress is { data: null })
            progress = null;
        progress?.Repair();
        // What the server sends later is in order, and may come before the quests that belong to it.
        if (mode != SerializeMode.ClientUpdate)
            progress?.DropLostQuests();
    }

    protected override void MigrateInternal(int version, RawBsonDocument source)
    {
        if (progress is not { } season)
            return;
        if (v < 1 && season.dailyQuests is { day: >= 1, generationsCount: 0 } quests)
            quests.generationsCount = season.data.dailyQuestsGeneratorData.initialQuests;
        if (v < 2)
            season.compensatedAwards.RemoveAll(award => award == (0, false));
        season.SetSchedule();
    }

    /// <summary>Gives all that the player has earned and not taken. <see cref="SeasonPassProgress.GetAvailableAwards"/> only lists it.</summary>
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

    /// <summary>Gives the last awards. Whoever may still buy the golden side keeps the season for that.</summary>
    void GiveFinalAwards()
    {
        bool lastChance = progress!.HasLastChance;
        GetAvailableAwards();
        if (!lastChance)
            FinishSeason();
    }

    /// <summary>Nothing of the season stays with the player but the awards, unless they come back into this run of it.</summary>
    void FinishSeason()
    {
        var season = progress!;
        // Who hears of it still finds the season and its golden pass.
        DispatchServerEvent(new SeasonFinishedEvent());
        RememberRun();
        var info = new TransactionInfo(TransactionSource.SeasonPassStageFinish, season.data.itemId);
        Inventory.Instance.SpendAll(ItemStack.SpecialItem(season.data.pointsItem, 1), info);
        // Whoever has paid for two, as the store was late with the first, has the next season's.
        if (season.HasGoldenPass)
            Inventory.Instance.Spend(ItemStack.SpecialItem(season.data.goldenPassItem, 1), info);
        AnalyticsEvent.SeasonPassFinal(season.data, season.PlayerTimeFromStart, finished: true).ServerTrack();
        progress = null;
    }

    /// <summary>Clears away what a season has left behind that was never closed: it would be in the way of the next.</summary>
    void DropOldSeason()
    {
        progress?.RemoveQuests();
        foreach (var source in Perks.InstanceReadonly.active.Values.Select(perk => perk.source).Distinct().ToArray())
            if (GameData.As<GameItem>(source) is null or SeasonPassData)
                Perks.Instance.RemovePerks(source);
    }
}
