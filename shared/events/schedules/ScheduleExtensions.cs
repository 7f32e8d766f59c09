using System.Globalization;

namespace Corvane;

/// <summary>Extension methods for the ids of scheduled runs, and for items that <see cref="ScheduleData"/> schedules.</summary>
public static class ScheduleExtensions
{
    public static ScheduleId ToScheduleId(this ScheduleRecordId record, ushort index) => (ScheduleId)((int)record << 16 | index);

    public static ScheduleRecordId ToRecordId(this ScheduleId id) => (ScheduleRecordId)((int)id >> 16);

    public static ushort ToIndex(this ScheduleId id) => unchecked((ushort)id);

    public static ScheduleInfo ToSchedule(this ScheduleId id) => ScheduleData.Instance.GetSchedule(id);

    public static ScheduleInfo GetNearestSchedule(this ItemId item) => ScheduleData.Instance.GetNearestSchedule(item);

    public static bool IsActiveAtTime(this ItemId item, Timestamp time) => ScheduleData.Instance.IsActiveAtTime(item, time);

    public static IEnumerable<TLEScheduleInfo> GetTLESchedules(this ItemId item, Timestamp from, Timestamp to) =>
        ScheduleData.Instance.GetSchedules(item, from, to).Select(schedule => schedule.ToTLESchedule(item));

    /// <summary>Returns whether a run has been announced but hasn't started yet.</summary>
    public static bool IsAnnounceTime(this ScheduleId id, IEventDataWithAnnounce data)
    {
        var start = id.ToSchedule().startTime;
        return !start.Passed && (start - data.AnnounceDuration).Passed;
    }

    /// <inheritdoc cref="EventSchedule.GetRequirement"/>
    public static Requirement? GetRequirement(this ScheduleId id, EventData data) => Requirement.ScheduledEventDateRequirement(id, data);

    /// <summary>Returns the id of a run. It consists of the item's id and the day on which the run starts.</summary>
    /// <remarks>The digits of the date are used as hexadecimal digits, so it stays readable: 0000002a-0315-2024-0000-000000000000.</remarks>
    public static string ToScheduleGuid(ItemId item, Timestamp start)
    {
        var date = start.ToDateTime;
        return new Guid((int)item, AsDigits(date, "MMdd"), AsDigits(date, "yyyy"), new byte[8]).ToString();
    }

    /// <summary>Adds a number of seconds to a time. The result is at most <see cref="Timestamp.Maximum"/>.</summary>
    internal static Timestamp AddSeconds(this Timestamp time, long seconds) => new((int)Math.Min(time.value + seconds, int.MaxValue));

    static short AsDigits(DateTime date, string format) =>
        short.Parse(date.ToString(format, CultureInfo.InvariantCulture), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
}
