namespace Corvane;

/// <summary>The base class for a player's progress in an event.</summary>
public abstract class EventPromoProgress<TData> : PromoProgress<TData>, IEventPromoProgress, ITimedPromoProgress where TData : EventData
{
    public int Score { get; internal set; }

    /// <summary>The seed of the random numbers for the next game.</summary>
    public int Seed { get; internal set; }

    public int CurrentLevelIndex { get; internal set; }

    public int TriesCount { get; internal set; }

    public int CurrentStage { get; internal set; }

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
