namespace Corvane;

/// <summary>The schedule of all events and seasons.</summary>
public class ScheduleData : GameItemSingleton<ScheduleData>, IGlobalData<ScheduleGlobalData>
{
    static readonly ScheduleGlobalData NoRecords = new();

    public Global<ScheduleGlobalData> global = new();

    /// <summary>The scheduled runs. Those in the configuration apply until operators store others. Empty if there are none.</summary>
    public ScheduleGlobalData Data => global.GetData(itemId) ?? NoRecords;

    public Guid BucketGuid => itemId.ToGuid();
    public IGlobal Global => global;
    public bool ShowInAdminMenu => false;

    /// <summary>Returns whether an item runs at a certain time. Always true if the item isn't scheduled.</summary>
    public bool IsActiveAtTime(ItemId item, Timestamp time) =>
        Data.GetRecords(item) is not { } records || records.Exists(record => record.IsActive(time));

    /// <summary>Returns the runs of an item in a period. The first run of each record can lie outside the period, so callers must check the times.</summary>
    /// <param name="limit">The maximum number of runs to return. 0 stands for <see cref="ScheduleRecordData.MaxRepeatCount"/>.</param>
    public IEnumerable<ScheduleInfo> GetSchedules(ItemId item, Timestamp from, Timestamp to, ushort limit = 0) =>
        (Data.GetRecords(item) ?? [])
        .SelectMany(record => record.GetSchedules(from, to, limit))
        .Take(limit == 0 ? ScheduleRecordData.MaxRepeatCount : limit);

    public ScheduleInfo GetSchedule(ScheduleId id) => Data.GetSchedule(id);

    /// <summary>Returns the current or next run of an item. If none is scheduled, returns its <see cref="IHasSchedule.DefaultSchedule"/>.</summary>
    public ScheduleInfo GetNearestSchedule(ItemId item)
    {
        var nearest = ScheduleInfo.None;
        if (Data.GetRecords(item) is { } records)
            foreach (var record in records)
            {
                var run = record.GetCurrentSchedule();
                // After the last run of a record, this is None.
                if (run.IsNone || run.Passed)
                    continue;
                if (run.IsActive)
                    return run;
                if (nearest.IsNone || run.startTime < nearest.startTime)
                    nearest = run;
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
