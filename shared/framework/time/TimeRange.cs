namespace Corvane;

/// <summary>A span between two moments; either may be unset, which leaves that side open.</summary>
public struct TimeRange(Timestamp start, Timestamp end)
{
    public Timestamp start = start;
    public Timestamp end = end;

    public static TimeRange FromStart(Timestamp start, Duration duration) => new(start, start + duration);

    public static TimeRange FromEnd(Timestamp end, Duration duration) => new(end - duration, end);

    public static TimeRange FromNow(Timestamp end) => new(Timestamp.Now, end);

    public static TimeRange FromNow(Duration duration) => FromStart(Timestamp.Now, duration);

    public readonly Duration duration => end - start;

    /// <summary>Also true for an open end; see <see cref="active"/>.</summary>
    public readonly bool passed => end.Passed;

    public readonly bool active => (start.IsNull || start.Passed) && (end.IsNull || !end.Passed);

    /// <summary>How much of the span lies behind; an open end counts as now.</summary>
    public readonly Duration timePassed
    {
        get
        {
            var now = Timestamp.Now;
            return now < start ? Duration.Zero : (end.IsNull ? now : Timestamp.Min(now, end)) - start;
        }
    }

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
