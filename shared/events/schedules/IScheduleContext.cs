namespace Corvane;

/// <summary>Something that happens again and again.</summary>
public interface IScheduleContext
{
    /// <summary>The occurrences between two times.</summary>
    IEnumerable<TLEScheduleInfo> Schedule(Timestamp from, Timestamp end);
}

/// <summary>An event whose occurrences the service of timed events must know.</summary>
public interface ITLEScheduleContext : IScheduleContext;
