namespace Corvane;

/// <summary>The schedule of all events and seasons.</summary>
public class ScheduleData : GameItemSingleton<ScheduleData>, IGlobalData<ScheduleGlobalData>
{
    static readonly ScheduleGlobalData NoRecords = new();

    public Global<ScheduleGlobalData> global = new();

    /// <summary>The scheduled runs. Those in the configuration apply until operators store others. Empty if there are none.</summary>
    public virtual ScheduleGlobalData Data => global.GetData(itemId) ?? NoRecords;

    public virtual Guid BucketGuid => itemId.ToGuid();
    public virtual IGlobal Global => global;
    public virtual bool ShowInAdminMenu => false;

    /// <summary>Returns whether an item runs at a certain time. Always true if the item isn't scheduled.</summary>
    public bool IsActiveAtTime(ItemId item, Timestamp time) =>
        Data.GetRecords(item) is not { } records || records.Exists(record => record.IsActive(time));

    /// <summary>Returns the runs of an item in a period, and sometimes runs before or after it. So callers must check the times of the runs.</summary>
    /// <remarks>Returns at most <paramref name="limit"/> runs, or all if the limit is 0.</remarks>
    public IEnumerable<ScheduleInfo> GetSchedules(ItemId item, Timestamp from, Timestamp to, ushort limit = 0) =>
        (Data.GetRecords(item) ?? [])
        .SelectMany(record => record.GetSchedules(from, to, limit))
        .Take(limit == 0 ? ushort.MaxValue : limit);

    public ScheduleInfo GetSchedule(ScheduleId id) => Data.GetSchedule(id);

    /// <summary>Returns the current or next run of an item. If none is scheduled, returns its <see cref="IHasSchedule.DefaultSchedule"/>.</summary>
    public ScheduleInfo GetNearestSchedule(ItemId item)
    {
        var nearest = ScheduleInfo.None;
        if (Data.GetRecords(item) is { } records)
            foreach (var record in records)
            {
                var current = record.GetCurrentSchedule();
                if (current.IsNone || current.Passed)
                    continue;
                if (current.IsActive)
                    return current;
                if (nearest.IsNone || current.startTime < nearest.startTime)
                    nearest = current;
            }
        return nearest.IsNone ? GetDefaultSchedule(item) : nearest;
    }

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        foreach (var record in global.Value.records)
        {
            if (ScheduleRecordData.Validate(record.eventId, record.startTime, record.duration, record.repeatPeriod, record.repeatCount) is { } complaint)
                result.LogError($"{record.id}: {complaint}", Validation.Flags.Default);
            if (GameData.AsInterface<IHasGlobalSchedule>(record.eventId) == null)
                result.Invalid(nameof(record.eventId), $"{record.id}");
        }
    }

    static ScheduleInfo GetDefaultSchedule(ItemId item) =>
        GameData.As<GameItem>(item, throwOnNotFound: true) is IHasSchedule scheduled ? scheduled.DefaultSchedule : ScheduleInfo.None;
}
