namespace Corvane;

/// <summary>One run of a schedule: the record's number in the high half, the repetition in the low half.</summary>
public enum ScheduleId
{
    None = 0,

    /// <summary>A promotion without a schedule, which always runs.</summary>
    Forever = -1,

    /// <summary>A run that started outside any schedule.</summary>
    Embed = -2,
}

/// <summary>Names a record of the schedule. Numbers grow and are never used again.</summary>
public enum ScheduleRecordId : short
{
    None = 0,
}
