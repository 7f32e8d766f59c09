using Corvane.Contracts;

namespace Corvane;

/// <summary>One occurrence of an event, as the service of timed events sees it.</summary>
public sealed class TLEScheduleInfo
{
    public string guid = "";
    public Timestamp startTime;
    public Duration duration;

    /// <summary>How many players share a leaderboard.</summary>
    public int basketSize;

    public enum Status
    {
        NotStarted = 0,
        Active = 1,
        Finished = 2,

        /// <summary>The service doesn't know the occurrence.</summary>
        Invalid = 3,
    }

    public Timestamp EndTime => startTime.After(duration.value);
    public bool IsFinished => EndTime.Passed;
    public bool NotStarted => startTime.TimeLeft > 0;
    public bool IsActive => startTime.Passed && !IsFinished;

    /// <param name="start">When the occurrence begins.</param>
    /// <param name="duration">Its length.</param>
    /// <param name="exists">The service knows it.</param>
    public static Status GetStatus(Timestamp start, Duration duration, bool exists)
    {
        if (start.After(duration.value).Passed)
            return Status.Finished;
        if (!exists)
            return Status.Invalid;
        return start.Passed ? Status.Active : Status.NotStarted;
    }

    public static Status GetStatus(TLEInstanceProperties properties, bool exists) =>
        GetStatus(Timestamp.FromDateTime(properties.StartTime), Duration.FromTimeSpan(properties.Duration), exists);
}
