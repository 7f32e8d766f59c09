namespace Corvane;

/// <summary>The id of one run. The upper 16 bits are the id of its schedule record, the lower 16 bits the index of the repetition.</summary>
public enum ScheduleId
{
    None = 0,

    /// <summary>The endless run of a promotion that has no schedule.</summary>
    Forever = -1,

    /// <summary>A run without a schedule, which started individually for this player.</summary>
    Embed = -2,
}

/// <summary>The id of a schedule record. Ids increase and are never reused.</summary>
public enum ScheduleRecordId : short
{
    None = 0,
}
