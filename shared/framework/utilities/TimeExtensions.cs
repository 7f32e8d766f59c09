namespace Corvane;

public static class TimeExtensions
{
    /// <summary>
    /// Returns the time of the next daily update after <paramref name="updated"/>. Updates take place
    /// <paramref name="delay"/> after midnight (UTC).
    /// </summary>
    public static Timestamp GetNextUpdateTime(Timestamp updated, Duration delay)
    {
        if (delay >= Duration.Days(1))
            throw new ArgumentException("Delay should be less than day");

        var candidate = Timestamp.DayStart(updated.Day(Duration.Zero), Duration.Zero) + delay;
        return candidate > updated ? candidate : candidate + Duration.Days(1);
    }
}
