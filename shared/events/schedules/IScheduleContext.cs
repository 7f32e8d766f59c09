namespace Corvane;

/// <summary>A record that can list its scheduled runs.</summary>
public interface IScheduleContext
{
    /// <summary>Returns the runs in a period, and sometimes runs before or after it. So callers must check the times of the runs.</summary>
    IEnumerable<TLEScheduleInfo> Schedule(Timestamp from, Timestamp end);
}

/// <summary>An event with leaderboards. Its runs must be announced to the service that manages timed events.</summary>
public interface ITLEScheduleContext : IScheduleContext;
