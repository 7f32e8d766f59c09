namespace Corvane;

/// <summary>The clock that the rules read: that of the profile on a thread that runs one, elsewhere the device's.</summary>
public static class GameTime
{
    public const int SECOND = 1;
    public const int MINUTE = 60;
    public const int HOUR = 3600;
    public const int DAY = 86400;

    /// <summary>Tests put their own clock here, before anybody has looked at it.</summary>
    internal static TimeProvider Clock { get; set; } = TimeProvider.System;

    public static Timestamp time => Profile.current?.time ?? realtime;

    /// <summary>The device's clock.</summary>
    public static Timestamp realtime => new((int)(Clock.GetUtcNow().ToUnixTimeMilliseconds() / 1000));

    /// <summary>How far the device's local time is ahead of UTC now.</summary>
    public static Duration timezone => Duration.FromTimeSpan(Clock.GetLocalNow().Offset);

    public static int CurrentDay(Duration timezone) => time.Day(timezone);

    /// <summary>
    /// When something that comes once a day came last. A day further ahead than time zones are was noted while the clock was
    /// wrong, and says nothing: the next one would come in months.
    /// </summary>
    public static int LastDay(int noted) => noted > CurrentDay(Duration.Zero) + 1 ? 0 : noted;

    /// <summary>The same for a moment at which something happened: one that is still to come was noted while the clock was wrong.</summary>
    public static Timestamp LastTime(Timestamp noted) => noted > time ? Timestamp.Null : noted;
}
