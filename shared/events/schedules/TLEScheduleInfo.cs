using Corvane.Contracts;

namespace Corvane;

/// <summary>One run of an event, in the form in which it is announced to the <see cref="ITLEScheduler"/>, which manages leaderboards.</summary>
public sealed class TLEScheduleInfo
{
    public string guid = "";
    public Timestamp startTime;
    public Duration duration;

    /// <summary>The number of players who share a leaderboard.</summary>
    public int basketSize;

    public enum Status
    {
        NotStarted = 0,
        Active = 1,
        Finished = 2,

        /// <summary>The <see cref="ITLEScheduler"/> doesn't know the run, although it isn't over yet.</summary>
        Invalid = 3,
    }

    public Timestamp EndTime => startTime.AddSeconds(duration.value);
    public bool IsFinished => EndTime.Passed;
    public bool NotStarted => startTime.TimeLeft > 0;
    public bool IsActive => startTime.Passed && !IsFinished;

    /// <summary>Returns the current status of a run.</summary>
    /// <param name="start">The start of the run.</param>
    /// <param name="duration">The duration of the run.</param>
    /// <param name="exists">Whether the <see cref="ITLEScheduler"/> knows the run.</param>
    public static Status GetStatus(Timestamp start, Duration duration, bool exists)
    {
        if (start.AddSeconds(duration.value).Passed)
            return Status.Finished;
        if (!exists)
            return Status.Invalid;
        return start.Passed ? Status.Active : Status.NotStarted;
    }

    public static Status GetStatus(TLEInstanceProperties properties, bool exists) =>
        GetStatus(Timestamp.FromDateTime(properties.StartTime), Duration.FromTimeSpan(properties.Duration), exists);
}
