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
}
