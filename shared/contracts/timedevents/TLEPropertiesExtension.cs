/*
 * Derives an event's state from StartTime and Duration alone, so Paused has no effect here, and
 * every time must be UTC or the check throws.
 */
using System.Runtime.CompilerServices;

namespace Corvane.Contracts;

/// <summary>
/// Compares times with the start and the end of a timed event. The start still belongs to the event, the end
/// doesn't.
/// </summary>
public static class TLEPropertiesExtension
{
    public static bool IsTLEStarted(this TLEInstanceProperties properties, DateTime atTime)
    {
        AssertUtc(atTime);
        AssertUtc(properties.StartTime, nameof(properties.StartTime));
        return atTime >= properties.StartTime;
    }

    /// <summary>
    /// With a start at 10:00 and a duration of two hours, 12:00 is already completed, not running;
    /// an event of zero duration never runs.
    /// </summary>
    public static bool IsTLERunning(this TLEInstanceProperties properties, DateTime atTime) =>
        properties.IsTLEStarted(atTime) && atTime < properties.GetEndTime();

    public static bool IsTLECompleted(this TLEInstanceProperties properties, DateTime atTime)
    {
        AssertUtc(atTime);
        return atTime >= properties.GetEndTime();
    }

    public static DateTime GetEndTime(this TLEInstanceProperties properties)
    {
        AssertUtc(properties.StartTime, nameof(properties.StartTime));
        return properties.StartTime + properties.Duration;
    }

    /// <summary>
    /// DateTime comparisons ignore Kind, so without this check a local time would silently give a
    /// wrong answer.
    /// </summary>
    static void AssertUtc(DateTime time, [CallerArgumentExpression(nameof(time))] string name = "")
    {
        if (time.Kind != DateTimeKind.Utc)
            throw new ArgumentOutOfRangeException(name, "The DateTime must be UTC");
    }
}
