namespace Corvane;

/// <summary>The base class for a player's progress in an event.</summary>
public abstract class EventPromoProgress<TData> : PromoProgress<TData>, IEventPromoProgress, ITimedPromoProgress where TData : EventData
{
    public int Score { get; internal set; }

    /// <summary>The seed of the random numbers for the next game.</summary>
    public int Seed { get; internal set; }

    /// <summary>The index of the level that the player plays next. Levels are the games of an event, such as river races.</summary>
    public int CurrentLevelIndex { get; internal set; }

    /// <summary>The number of times that the player has started the current level.</summary>
    public int TriesCount { get; internal set; }

    /// <summary>The number of stages that the player has reached. A stage is a score for which the player gets an award.</summary>
    public int CurrentStage { get; internal set; }

    /// <summary>Whether the event is over. Subclasses must override this, or the event never ends.</summary>
    public override bool CanComplete => false;

    /// <summary>The id of the current run for analytics.</summary>
    public abstract string? AnalyticsGuid { get; }

    public abstract Timestamp EndTime { get; }

    public abstract bool HasTimeout { get; }

    public override void OnCreate()
    {
        Score = CurrentLevelIndex = TriesCount = CurrentStage = 0;
        Seed = 1;
        base.OnCreate();
    }

    public virtual void SetLevel(int index) => CurrentLevelIndex = index;

    internal override void Repair()
    {
        base.Repair();
        // With a negative value from a damaged profile, no game could be won.
        Score = Math.Max(Score, 0);
        CurrentLevelIndex = Math.Max(CurrentLevelIndex, 0);
        TriesCount = Math.Max(TriesCount, 0);
        CurrentStage = Math.Max(CurrentStage, 0);
    }
}
