namespace Corvane;

/// <summary>When events run.</summary>
public class ScheduleData : GameItemSingleton<ScheduleData>, IGlobalData<ScheduleGlobalData>
{
    static readonly ScheduleGlobalData NoRecords = new();

    public Global<ScheduleGlobalData> global = new();

    /// <summary>Without global data nothing is scheduled, and every item keeps to its own rule.</summary>
    public virtual ScheduleGlobalData Data => global.GetData(itemId) ?? NoRecords;

    public virtual Guid BucketGuid => itemId.ToGuid();
    public virtual IGlobal Global => global;
    public virtual bool ShowInAdminMenu => false;

    /// <summary>The item runs then. One that nobody has scheduled always does.</summary>
    public bool IsActiveAtTime(ItemId item, Timestamp time) =>
        Data.GetRecords(item) is not { } records || records.Exists(record => record.IsActive(time));

    /// <summary>The runs of an item in a window of time; with a limit of 0, all of them.</summary>
    public IEnumerable<ScheduleInfo> GetSchedules(ItemId item, Timestamp from, Timestamp to, ushort limit = 0) =>
        (Data.GetRecords(item) ?? [])
        .SelectMany(record => record.GetSchedules(from, to, limit))
        .Take(limit == 0 ? ushort.MaxValue : limit);

    public ScheduleInfo GetSchedule(ScheduleId id) => Data.GetSchedule(id);

    /// <summary>The running or next run of an item.</summary>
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
