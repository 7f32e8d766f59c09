namespace Corvane;

/// <summary>The base class for a player's progress in an event.</summary>
/// <remarks>
/// Many events consist of levels, such as river races. The points from all levels add up to a score, and at certain scores, the player reaches a stage and gets
/// an award.
/// </remarks>
public abstract class EventPromoProgress<TData> : PromoProgress<TData>, IEventPromoProgress, ITimedPromoProgress where TData : EventData
{
    public int Score { get; internal set; }

    /// <summary>The seed for the course of the next river race. It starts with 1, and changes after each victory. Other events don't use it.</summary>
    public int Seed { get; internal set; }

    /// <summary>The index of the level that the player plays next.</summary>
    public int CurrentLevelIndex { get; internal set; }

    /// <summary>The number of times that the player has started the current level.</summary>
    public int TriesCount { get; internal set; }

    /// <summary>The number of stages that the player has reached.</summary>
    public int CurrentStage { get; internal set; }

    /// <summary>Whether the event is over. An event without a schedule has no end, so only subclasses with one return true.</summary>
    public override bool CanComplete => false;

    /// <summary>The id of the current run for analytics.</summary>
    public abstract string? AnalyticsGuid { get; }

    public abstract Timestamp EndTime { get; }

    /// <summary>Whether the event ends at <see cref="EndTime"/>. If false, it has no time limit.</summary>
    public abstract bool HasTimeout { get; }

    /// <summary>Initializes the progress of a player who has just joined the event.</summary>
    public override void OnCreate()
    {
        Score = CurrentLevelIndex = TriesCount = CurrentStage = 0;
        Seed = 1;
        base.OnCreate();
    }

    /// <summary>Moves on to another level. Subclasses can also prepare it here.</summary>
    public virtual void SetLevel(int index) => CurrentLevelIndex = index;

    /// <summary>Corrects negative numbers in damaged profiles, with which no game could be won.</summary>
    internal override void Repair()
    {
        base.Repair();
        Score = Math.Max(Score, 0);
        CurrentLevelIndex = Math.Max(CurrentLevelIndex, 0);
        TriesCount = Math.Max(TriesCount, 0);
        CurrentStage = Math.Max(CurrentStage, 0);
    }
}
