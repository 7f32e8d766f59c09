namespace Corvane;

/// <summary>When events run.</summary>
public class ScheduleData : GameItemSingleton<ScheduleData>
{
    /// <summary>The runs of an item in a window of time; with a limit of 0, all of them.</summary>
    public IEnumerable<ScheduleInfo> GetSchedules(ItemId item, Timestamp from, Timestamp to, ushort limit = 0) => [];

    /// <summary>The running or next run of an item.</summary>
    public ScheduleInfo GetNearestSchedule(ItemId item) => ScheduleInfo.None;

    public ScheduleInfo GetSchedule(ScheduleId id) => id switch
    {
        ScheduleId.Forever => ScheduleInfo.Forever,
        ScheduleId.Embed => ScheduleInfo.Embed,
        _ => ScheduleInfo.None,
    };
}
