namespace Corvane;

public static class TimeExtensions
{
    /// <summary>The next daily update: the first moment after the last one that lies so long after a midnight (UTC).</summary>
    public static Timestamp GetNextUpdateTime(Timestamp updated, Duration delay)
    {
        if (delay >= Duration.Days(1))
            throw new ArgumentException("Delay should be less than day");

        var candidate = Timestamp.DayStart(updated.Day(Duration.Zero), Duration.Zero) + delay;
        return candidate > updated ? candidate : candidate + Duration.Days(1);
    }
}
