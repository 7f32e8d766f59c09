namespace Corvane;

/// <summary>A period between two times. If the start or the end is <see cref="Timestamp.Null"/>, the period isn't limited there.</summary>
public struct TimeRange(Timestamp start, Timestamp end)
{
    public Timestamp start = start;
    public Timestamp end = end;

    public static TimeRange FromStart(Timestamp start, Duration duration) => new(start, start + duration);

    public static TimeRange FromEnd(Timestamp end, Duration duration) => new(end - duration, end);

    public static TimeRange FromNow(Timestamp end) => new(Timestamp.Now, end);

    public static TimeRange FromNow(Duration duration) => FromStart(Timestamp.Now, duration);

    /// <summary>The length of the period. Only meaningful if it has a start and an end.</summary>
    public readonly Duration duration => end - start;

    /// <summary>Whether the end has passed. Also true if there is no end, so <see cref="active"/> is usually what you need.</summary>
    public readonly bool passed => end.Passed;

    /// <summary>Whether the period has begun and hasn't ended yet. A period without a start has always begun, and one without an end never ends.</summary>
    public readonly bool active => (start.IsNull || start.Passed) && (end.IsNull || !end.Passed);

    /// <summary>The time since the start of the period, or its whole length after the end. 0 before the start.</summary>
    /// <remarks>Without an end, the time keeps growing. Without a start, it is counted from 1970, which is rarely useful.</remarks>
    public readonly Duration timePassed
    {
        get
        {
            var now = Timestamp.Now;
            return now < start ? Duration.Zero : (end.IsNull ? now : Timestamp.Min(now, end)) - start;
        }
    }

    /// <summary>The time until the end of the period, even before its start. 0 after the end, and also if there is no end.</summary>
    public readonly Duration timeLeft
    {
        get
        {
            var now = Timestamp.Now;
            return now > end ? Duration.Zero : end - now;
        }
    }

    public override readonly string ToString() => $"start: {start}; end: {end}";
}
