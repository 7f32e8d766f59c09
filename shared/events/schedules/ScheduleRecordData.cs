namespace Corvane;

/// <summary>Places an item in time, once or again and again.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class ScheduleRecordData
{
    /// <summary>Repetitions are counted in 16 bits.</summary>
    public const int MaxRepeatCount = ushort.MaxValue;

    public ScheduleRecordId id;
    public ItemId eventId;

    /// <summary>Of the first run.</summary>
    public Timestamp startTime;

    /// <summary>Of each run.</summary>
    public Duration duration;

    /// <summary>From start to start; zero for a single run.</summary>
    public Duration repeatPeriod;

    /// <summary>The number of runs, if there are several.</summary>
    public int repeatCount;

    /// <summary>Of the last run.</summary>
    public Timestamp EndTime => GetSchedule(LastIndex).EndTime;

    /// <summary>The service of timed events must know the runs.</summary>
    public bool HasTLE => GameData.AsInterface<ITLEScheduleContext>(eventId) != null;

    ushort LastIndex => (ushort)(repeatPeriod.IsZero ? 0 : Math.Clamp(repeatCount, 1, MaxRepeatCount) - 1);

    /// <returns>What is wrong with a record of these values; null when nothing is.</returns>
    public static string? Validate(ItemId eventId, Timestamp startTime, Duration duration, Duration repeatPeriod, int repeatCount)
    {
        if (eventId == ItemId.None)
            return "Select EventId";
        if (startTime.IsNull)
            return "Set Start Time";
        if (duration.IsZero)
            return "Set Duration";
        if (repeatPeriod.IsZero)
            return null;
        if (repeatPeriod < duration)
            return "Repeat Period should be greater than Duration";
        if (repeatCount <= 1)
            return "Repeat Count should be greater than 1";
        return repeatCount > MaxRepeatCount ? $"Repeat Count should not be greater than {MaxRepeatCount}" : null;
    }

    /// <summary>Lets the item correct the record.</summary>
    public void Validate() => GameData.AsInterface<IHasSchedule>(eventId)?.ValidateSchedule(this);

    public ScheduleInfo GetSchedule(ushort index) => new(id.ToScheduleId(index), startTime.After((long)repeatPeriod.value * index), duration);

    /// <summary>The run that began last; the first one before any has begun.</summary>
    public ushort GetScheduleIndex(Timestamp time) =>
        repeatPeriod.IsZero || time < startTime ? (ushort)0 : (ushort)Math.Min((time - startTime).value / repeatPeriod.value, LastIndex);

    /// <summary>The running or the next run; none after the last.</summary>
    public ScheduleInfo GetCurrentSchedule()
    {
        ushort index = GetScheduleIndex(Timestamp.Now);
        if (index < LastIndex && GetSchedule(index).Passed)
            index++;
        return EndTime.Passed ? ScheduleInfo.None : GetSchedule(index);
    }

    public bool IsActive(Timestamp time) => time >= startTime && time < EndTime && time < GetSchedule(GetScheduleIndex(time)).EndTime;

    /// <summary>
    /// The runs from the one that began last before the window, which may be over already, to its end. A single run is
    /// given for every window that begins before its end.
    /// </summary>
    /// <param name="from">The window's start.</param>
    /// <param name="to">The window's end.</param>
    /// <param name="limit">At most so many; 0 for all.</param>
    public IEnumerable<ScheduleInfo> GetSchedules(Timestamp from, Timestamp to, ushort limit = 0)
    {
        if (from >= EndTime)
            yield break;
        int first = GetScheduleIndex(from);
        int last = GetScheduleIndex(Timestamp.Min(to, EndTime));
        if (limit > 0)
            last = Math.Min(last, first + limit - 1);
        for (int index = first; index <= last; index++)
            yield return GetSchedule((ushort)index);
    }

    public IEnumerable<TLEScheduleInfo> GetTLESchedules(Timestamp from, Timestamp to, ushort limit = 0) =>
        GetSchedules(from, to, limit).Select(schedule => schedule.ToTLESchedule(eventId));
}
