namespace Corvane;

/// <summary>Schedules one item, such as an event, for a single run or for repeated runs.</summary>
[SharedSerializable(SharedSerializableMode.Public)]
public sealed class ScheduleRecordData
{
    /// <summary>The maximum number of runs. The index of a run is stored in 16 bits.</summary>
    public const int MaxRepeatCount = ushort.MaxValue;

    public ScheduleRecordId id;
    public ItemId eventId;

    /// <summary>The start of the first run.</summary>
    public Timestamp startTime;

    /// <summary>The duration of each run.</summary>
    public Duration duration;

    /// <summary>The time from the start of one run to the start of the next. Zero for a single run.</summary>
    public Duration repeatPeriod;

    /// <summary>The number of runs. Ignored if <see cref="repeatPeriod"/> is zero.</summary>
    public int repeatCount;

    /// <summary>The end of the last run.</summary>
    public Timestamp EndTime => GetSchedule(LastIndex).EndTime;

    /// <summary>Whether the item is an event with leaderboards. Its runs must be announced to the service that manages the leaderboards.</summary>
    public bool HasTLE => GameData.AsInterface<ITLEScheduleContext>(eventId) != null;

    ushort LastIndex => (ushort)(repeatPeriod.IsZero ? 0 : Math.Clamp(repeatCount, 1, MaxRepeatCount) - 1);

    /// <summary>Checks values that an operator has entered for a record.</summary>
    /// <returns>A text that describes the first error, or null if the values are valid.</returns>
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

    /// <summary>Lets the scheduled item correct this record, for example its duration.</summary>
    public void Validate() => GameData.AsInterface<IHasSchedule>(eventId)?.ValidateSchedule(this);

    public ScheduleInfo GetSchedule(ushort index) => new(id.ToScheduleId(index), startTime.AddSeconds((long)repeatPeriod.value * index), duration);

    /// <summary>Returns the index of the latest run that has started by the given time, or 0 if none has.</summary>
    public ushort GetScheduleIndex(Timestamp time) =>
        repeatPeriod.IsZero || time < startTime ? (ushort)0 : (ushort)Math.Min((time - startTime).value / repeatPeriod.value, LastIndex);

    /// <summary>Returns the current run, or otherwise the next one. Returns <see cref="ScheduleInfo.None"/> after the last run.</summary>
    public ScheduleInfo GetCurrentSchedule()
    {
        ushort index = GetScheduleIndex(Timestamp.Now);
        if (index < LastIndex && GetSchedule(index).Passed)
            index++;
        return EndTime.Passed ? ScheduleInfo.None : GetSchedule(index);
    }

    public bool IsActive(Timestamp time) => time >= startTime && time < EndTime && time < GetSchedule(GetScheduleIndex(time)).EndTime;

    /// <summary>Returns all runs that overlap with a period. The first returned run can also lie before or after the period.</summary>
    /// <param name="from">The start of the period.</param>
    /// <param name="to">The end of the period.</param>
    /// <param name="limit">The maximum number of runs to return, or 0 for all.</param>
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
