namespace Corvane;

/// <summary>The clock of the shared logic. Shows the profile's time if the current thread has a profile, otherwise the device's time.</summary>
public static class GameTime
{
    public const int SECOND = 1;
    public const int MINUTE = 60;
    public const int HOUR = 3600;
    public const int DAY = 86400;

    /// <summary>The source of the device's time. Tests replace it.</summary>
    internal static TimeProvider Clock { get; set; } = TimeProvider.System;

    public static Timestamp time => Profile.current?.time ?? realtime;

    /// <summary>The time of the device's clock.</summary>
    public static Timestamp realtime => new((int)(Clock.GetUtcNow().ToUnixTimeMilliseconds() / 1000));

    /// <summary>The current difference between the device's local time and UTC.</summary>
    public static Duration timezone => Duration.FromTimeSpan(Clock.GetLocalNow().Offset);

    /// <summary>Returns the current day, counted from 1970. Some features use the player's time zone, which their requests contain, others UTC.</summary>
    public static int CurrentDay(Duration timezone) => time.Day(timezone);

    /// <summary>Returns <paramref name="noted"/>, or 0 if that day lies more than one day in the future.</summary>
    /// <remarks>
    /// Such a day was stored while the clock was wrong. Without this correction, the next daily event could be months
    /// away.
    /// </remarks>
    /// <param name="noted">The day of the last daily event, counted from 1970.</param>
    public static int CorrectPastDay(int noted) => noted > CurrentDay(Duration.Zero) + 1 ? 0 : noted;

    /// <summary>
    /// Returns <paramref name="noted"/>, or <see cref="Timestamp.Null"/> if it lies in the future. A past event can only have such a
    /// time if the clock was wrong.
    /// </summary>
    /// <param name="noted">The time of a past event.</param>
    public static Timestamp CorrectPastTime(Timestamp noted) => noted > time ? Timestamp.Null : noted;
}
