/*
 * Carries a run's id, start and duration by value, as computed from a schedule record or taken
 * from the special values below. End and state are worked out at each read, so an unchanged copy
 * can turn from active to passed.
 */
namespace Corvane;

/// <summary>One run of an event, an offer or a season.</summary>
public struct ScheduleInfo(ScheduleId id, Timestamp startTime, Duration duration)
{
    /// <summary>
    /// Left unassigned on purpose: the struct's default has id 0, so `default` also counts as None.
    /// </summary>
    public static readonly ScheduleInfo None;
    public static readonly ScheduleInfo Forever = new(ScheduleId.Forever, Timestamp.Null, Duration.Maximum);
    public static readonly ScheduleInfo Embed = new(ScheduleId.Embed, Timestamp.Null, Duration.Zero);

    public ScheduleId id = id;
    public Timestamp startTime = startTime;
    public Duration duration = duration;

    public readonly bool IsNone => id == ScheduleId.None;
    /// <summary>
    /// For example, id 0x002a0003 gives record 42 here and repetition 3 in Index.
    /// </summary>
    public readonly ScheduleRecordId RecordId => id.ToRecordId();
    public readonly ushort Index => id.ToIndex();
    /// <summary>
    /// Capped at the maximum timestamp, so a huge duration can't overflow.
    /// </summary>
    public readonly Timestamp EndTime => startTime.AddSeconds(duration.value);
    public readonly bool Passed => EndTime.Passed;
    public readonly bool IsActive => startTime.Passed && !Passed;

    /// <summary>Returns the id under which profiles and leaderboards store the run. Empty for <see cref="None"/>.</summary>
    public readonly string ToGuid(ItemId item) => IsNone ? "" : ScheduleExtensions.ToScheduleGuid(item, startTime);

    /// <summary>
    /// The basket size is 0 if the item provides no leaderboard data.
    /// </summary>
    public readonly TLEScheduleInfo ToTLESchedule(ItemId item) => new()
    {
        guid = ToGuid(item),
        startTime = startTime,
        duration = duration,
        basketSize = GameData.AsInterface<IEventDataWithLeaderboard>(item)?.BasketSize ?? 0,
    };

    public override readonly string ToString() => $"{(int)id:x8} {startTime} - {EndTime}";
}
