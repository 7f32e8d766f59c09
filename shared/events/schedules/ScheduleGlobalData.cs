namespace Corvane;

/// <summary>The schedule of all players. Operators change it while the game runs.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class ScheduleGlobalData : IGlobalDataInit
{
    /// <summary>The last number that was given to a record.</summary>
    public ScheduleRecordId persistentId;

    public List<ScheduleRecordData> records = [];

    // Client and server ask at the same time, so a finished index takes the place of the old one.
    Dictionary<ItemId, List<ScheduleRecordData>> _recordsByEvent = [];
    Dictionary<ScheduleRecordId, ScheduleRecordData> _recordById = [];

    /// <summary>Of the earliest record.</summary>
    public Timestamp StartTime => records.Count == 0 ? Timestamp.Null : records.Min(record => record.startTime);

    public void Init() => Recalculate();

    public List<ScheduleRecordData>? GetRecords(ItemId item) => _recordsByEvent.GetValueOrDefault(item);

    public ScheduleRecordData? GetRecord(ScheduleRecordId id) => _recordById.GetValueOrDefault(id);

    public ScheduleInfo GetSchedule(ScheduleId id) => id switch
    {
        ScheduleId.Embed => ScheduleInfo.Embed,
        ScheduleId.None => ScheduleInfo.None,
        ScheduleId.Forever => ScheduleInfo.Forever,
        _ => GetRecord(id.ToRecordId())?.GetSchedule(id.ToIndex()) ?? ScheduleInfo.None,
    };

    public ScheduleRecordData AddRecord(ItemId item, Timestamp startTime, Duration duration, Duration repeatPeriod, int repeatCount)
    {
        if (persistentId == (ScheduleRecordId)short.MaxValue)
            throw new InvalidOperationException("There are no numbers left for records");
        var record = new ScheduleRecordData { id = ++persistentId };
        records.Add(record);
        Fill(record, item, startTime, duration, repeatPeriod, repeatCount);
        return record;
    }

    /// <returns>None when there is no such record.</returns>
    public ScheduleRecordData? EditRecord(
        ScheduleRecordId id, ItemId item, Timestamp startTime, Duration duration, Duration repeatPeriod, int repeatCount)
    {
        var record = GetRecord(id);
        if (record != null)
            Fill(record, item, startTime, duration, repeatPeriod, repeatCount);
        return record;
    }

    public bool RemoveRecord(ScheduleRecordId id)
    {
        int index = records.FindIndex(record => record.id == id);
        if (index < 0)
            return false;
        records.RemoveAt(index);
        Recalculate();
        return true;
    }

    /// <summary>Removes the records that are over, each when the sequence reaches it.</summary>
    public IEnumerable<ScheduleRecordId> RemovePassedRecords()
    {
        foreach (var record in records.Where(record => record.EndTime.Passed).ToArray())
        {
            records.Remove(record);
            yield return record.id;
        }
        Recalculate();
    }

    void Fill(ScheduleRecordData record, ItemId item, Timestamp startTime, Duration duration, Duration repeatPeriod, int repeatCount)
    {
        record.eventId = item;
        record.startTime = startTime;
        record.duration = duration;
        record.repeatPeriod = repeatPeriod;
        record.repeatCount = repeatCount;
        record.Validate();
        Recalculate();
    }

    void Recalculate()
    {
        var byEvent = new Dictionary<ItemId, List<ScheduleRecordData>>();
        var byId = new Dictionary<ScheduleRecordId, ScheduleRecordData>();
        foreach (var record in records ??= [])
        {
            byEvent.AddToList(record.eventId, record);
            byId[record.id] = record;
            if (record.id > persistentId)
                persistentId = record.id;
        }
        _recordsByEvent = byEvent;
        _recordById = byId;
    }
}
