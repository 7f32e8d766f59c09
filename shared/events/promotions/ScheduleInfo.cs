/*
 * Describes a run by its start and duration, from which the end and the state are computed at each
 * read.
 */
namespace Corvane;

/// <summary>One run of something that is scheduled.</summary>
public struct ScheduleInfo(ScheduleId id, Timestamp startTime, Duration duration)
{
    public static readonly ScheduleInfo None;
    public static readonly ScheduleInfo Forever = new(ScheduleId.Forever, Timestamp.Null, Duration.Maximum);
    public static readonly ScheduleInfo Embed = new(ScheduleId.Embed, Timestamp.Null, Duration.Zero);

    public ScheduleId id = id;
    public Timestamp startTime = startTime;
    public Duration duration = duration;

    public readonly bool IsNone => id == ScheduleId.None;
    public readonly Timestamp EndTime => startTime + duration;
    public readonly bool Passed => EndTime.Passed;
    /// <summary>
    /// A run that starts at 10:00 and lasts two hours is active at 11:00, but not at 9:00 or 13:00.
    /// </summary>
    public readonly bool IsActive => startTime.Passed && !Passed;
}
