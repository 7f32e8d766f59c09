namespace Corvane;

/// <summary>Progress of a timed event.</summary>
public interface IEventPromoProgress
{
    int Score { get; }
    int CurrentLevelIndex { get; }

    /// <summary>Games begun since the last one that was won.</summary>
    int TriesCount { get; }

    int CurrentStage { get; }
}

/// <summary>A promotion that ends by itself.</summary>
public interface ITimedPromoProgress
{
    Timestamp StartTime { get; }
    Timestamp EndTime { get; }

    /// <summary>The end is worth a countdown.</summary>
    bool HasTimeout { get; }
}

/// <summary>An event that may run without a schedule.</summary>
public interface IEmbedEventProgress
{
    /// <summary>This run is one without a schedule.</summary>
    bool IsEmbed { get; }
}

/// <summary>An event that knows which of its runs it is.</summary>
public interface IEventProgressWithSchedule
{
    string? guid { get; }

    /// <summary>Lets the run end when the schedule says so.</summary>
    /// <returns>Whether that is another time than before.</returns>
    bool FollowSchedule();

    /// <summary>Runs that older builds began don't know their schedule.</summary>
    void MigrateSchedule();
}

/// <summary>Progress of an event whose runs analytics tell apart.</summary>
public interface IMiniEventGuidProgress
{
    string? AnalyticsGuid { get; }

    /// <summary>The same as JSON, for the details of analytics.</summary>
    string AnalyticsGuidJson { get; }

    /// <summary>Whatever happens meanwhile is told together with the event.</summary>
    bool TrackCommonGuid { get; }
}
