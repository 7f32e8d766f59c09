namespace Corvane;

/// <summary>The schedule for all players. Each record contains the runs of one item, such as an event.</summary>
/// <remarks>The game only reads it. Operators can change it while the game is running: they add, edit and remove records with their own tools.</remarks>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class ScheduleGlobalData : IGlobalDataInit
{
    /// <summary>The highest id that a record has ever had. The next new record gets the id after it.</summary>
    public ScheduleRecordId persistentId;

    /// <summary>All records. To change them, use the methods of this class, because they also update the dictionaries.</summary>
    public List<ScheduleRecordData> records = [];

    // Other threads may be reading these dictionaries, so Recalculate replaces them instead of changing them.
    Dictionary<ItemId, List<ScheduleRecordData>> _recordsByEvent = [];
    Dictionary<ScheduleRecordId, ScheduleRecordData> _recordById = [];

    /// <summary>The start of the earliest run, or null if nothing is scheduled.</summary>
    public Timestamp StartTime => records.Count == 0 ? Timestamp.Null : records.Min(record => record.startTime);

    public void Init() => Recalculate();

    /// <summary>Returns the records of an item, or null if it isn't scheduled.</summary>
    public List<ScheduleRecordData>? GetRecords(ItemId item) => _recordsByEvent.GetValueOrDefault(item);

    public ScheduleRecordData? GetRecord(ScheduleRecordId id) => _recordById.GetValueOrDefault(id);

    /// <summary>Returns a run by its id, or <see cref="ScheduleInfo.None"/> if there is none. Three ids don't belong to records.</summary>
    public ScheduleInfo GetSchedule(ScheduleId id) => id switch
    {
        ScheduleId.Embed => ScheduleInfo.Embed, // A run without a schedule, which started only for this player.
        ScheduleId.None => ScheduleInfo.None,
        ScheduleId.Forever => ScheduleInfo.Forever,
        _ => GetRecord(id.ToRecordId())?.GetSchedule(id.ToIndex()) ?? ScheduleInfo.None,
    };

    /// <summary>Adds a record with a new id. <see cref="EditRecord"/> then fills it with the values.</summary>
    public ScheduleRecordData AddRecord(ItemId item, Timestamp startTime, Duration duration, Duration repeatPeriod, int repeatCount)
    {
        if (persistentId == (ScheduleRecordId)short.MaxValue)
            throw new InvalidOperationException($"Can't add a schedule record, because the highest id {persistentId} is already used");
        records.Add(new() { id = ++persistentId });
        Recalculate();
        return EditRecord(persistentId, item, startTime, duration, repeatPeriod, repeatCount)!;
    }

    /// <summary>Replaces the values of a record. The scheduled item may correct them, for example the duration.</summary>
    /// <returns>The changed record, or null if there is no record with this id.</returns>
    public ScheduleRecordData? EditRecord(
        ScheduleRecordId id, ItemId item, Timestamp startTime, Duration duration, Duration repeatPeriod, int repeatCount)
    {
        if (GetRecord(id) is not { } record)
            return null;
        record.eventId = item;
        record.startTime = startTime;
        record.duration = duration;
        record.repeatPeriod = repeatPeriod;
        record.repeatCount = repeatCount;
        record.Validate();
        Recalculate();
        return record;
    }

    /// <returns>False if there is no record with this id.</returns>
    public bool RemoveRecord(ScheduleRecordId id)
    {
        int index = records.FindIndex(record => record.id == id);
        if (index < 0)
            return false;
        records.RemoveAt(index);
        Recalculate();
        return true;
    }

    /// <summary>Removes the records whose last run is over, and returns their ids.</summary>
    public IEnumerable<ScheduleRecordId> RemovePassedRecords()
    {
        var passed = records.FindAll(record => record.EndTime.Passed);
        records = [.. records.Except(passed)];
        Recalculate();
        return passed.ConvertAll(record => record.id);
    }

    /// <summary>Updates everything that depends on <see cref="records"/>.</summary>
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
