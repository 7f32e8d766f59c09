namespace Corvane;

/// <summary>The clock of the rules: the profile's time if the current thread has a profile, otherwise the device's time.</summary>
public static class GameTime
{
    public const int SECOND = 1;
    public const int MINUTE = 60;
    public const int HOUR = 3600;
    public const int DAY = 86400;

    /// <summary>The source of the device's time. Tests replace it before the clock is read for the first time.</summary>
    internal static TimeProvider Clock { get; set; } = TimeProvider.System;

    public static Timestamp time => Profile.current?.time ?? realtime;

    /// <summary>The time of the device's clock.</summary>
    public static Timestamp realtime => new((int)(Clock.GetUtcNow().ToUnixTimeMilliseconds() / 1000));

    /// <summary>The current difference between the device's local time and UTC.</summary>
    public static Duration timezone => Duration.FromTimeSpan(Clock.GetLocalNow().Offset);

    public static int CurrentDay(Duration timezone) => time.Day(timezone);

    /// <summary>Returns the stored day of the last daily event, such as a reward. Returns 0 if that day is still to come.</summary>
    /// <remarks>
    /// The day can only lie in the future if the clock was wrong. Without this correction, the next event could be
    /// months away.
    /// </remarks>
    /// <param name="noted">The stored day, counted from 1970.</param>
    public static int LastDay(int noted) => noted > CurrentDay(Duration.Zero) + 1 ? 0 : noted;

    /// <summary>
    /// Returns the stored time of a past event. Returns <see cref="Timestamp.Null"/> if that time is still to come,
    /// because the clock was wrong then.
    /// </summary>
    public static Timestamp LastTime(Timestamp noted) => noted > time ? Timestamp.Null : noted;
}
