namespace Corvane;

/// <summary>A player's progress in an event.</summary>
public interface IEventPromoProgress
{
    int Score { get; }
    int CurrentLevelIndex { get; }

    /// <summary>The number of times that the player has started the current level.</summary>
    int TriesCount { get; }

    int CurrentStage { get; }
}

/// <summary>The progress of a promotion that can have a time limit.</summary>
public interface ITimedPromoProgress
{
    Timestamp StartTime { get; }
    Timestamp EndTime { get; }

    /// <summary>Whether the promotion ends at <see cref="EndTime"/>. False if it has no time limit.</summary>
    bool HasTimeout { get; }
}

/// <summary>The progress of an event that may run without a schedule.</summary>
public interface IEmbedEventProgress
{
    /// <summary>Whether the current run started without a schedule, individually for this player.</summary>
    bool IsEmbed { get; }
}

/// <summary>The progress of an event, with the scheduled run to which the progress belongs.</summary>
public interface IEventProgressWithSchedule
{
    string? guid { get; }

    /// <summary>Adjusts the end of the run if operators have changed the schedule.</summary>
    /// <returns>Whether the end has changed.</returns>
    bool FollowSchedule();

    /// <summary>Finds the scheduled run for progress that was stored by an older version of the game.</summary>
    void MigrateSchedule();
}

/// <summary>The progress of an event whose runs have their own id in analytics.</summary>
public interface IMiniEventGuidProgress
{
    string? AnalyticsGuid { get; }

    /// <summary>The run's id as a JSON object, for the details of analytics events.</summary>
    string AnalyticsGuidJson { get; }

    /// <summary>Whether all analytics events contain the run's id while the event is running.</summary>
    bool TrackCommonGuid { get; }
}
