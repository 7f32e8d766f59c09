namespace Corvane.Modules;

/// <summary>The player's current season. In a season, completed quests bring points, and points bring awards.</summary>
/// <remarks>
/// The request <see cref="Start"/> begins a season. When its time is up, <see cref="CompleteProgress"/> marks it as completed. The module then keeps it until
/// the player has the final awards and has had a last chance to buy the golden pass, which brings additional awards. Other parts of this class contain the
/// requests, and what happens when a season is loaded or closed.
/// </remarks>
[ModuleVersion(3)]
public sealed partial class SeasonPass : Module<SeasonPass>, IServerEventObserver<Inventory.Transaction>,
    IServerEventObserver<PromoProgress.CompleteEvent>, IServerAsyncEventObserver<Status.NewSessionEvent>
{
    /// <summary>The player's progress in the current season, or null between two seasons.</summary>
    public SeasonPassProgress? progress { get; internal set; }

    /// <summary>Whether the player has a season. It may already be completed.</summary>
    public bool IsActive => progress != null;

    public bool IsActiveNotCompleted => progress is { completed: false };

    /// <summary>Whether the season is completed, but not closed yet.</summary>
    public bool CanReceiveFinalAwards => progress is { completed: true };

    /// <summary>The end of the season, or <see cref="Timestamp.Null"/> between two seasons.</summary>
    public Timestamp EndTime => progress?.endTime ?? Timestamp.Null;

    /// <summary>Whether the season's time is up, so that <see cref="CompleteProgress"/> can end it.</summary>
    public bool CanBeCompleted => progress is { CanBeCompleted: true };

    /// <summary>Whether a pack of long-term quests has become available that <see cref="UpdateLongTermQuests"/> hasn't started yet.</summary>
    public bool CanStartLongTermQuests => progress is { completed: false, CanStartLongTermQuests: true };

    /// <summary>Whether the player hasn't received all awards of the completed stages. Golden awards only count if the player owns the golden pass.</summary>
    public bool HasAnyRewards => progress is { } season
        && (season.IsAnyAwardLeft(isGolden: false) || season.IsAnyAwardLeft(isGolden: true) && season.HasGoldenPass);

    /// <summary>Returns whether this season is the player's current one. It may already be completed.</summary>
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
