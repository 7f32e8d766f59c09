namespace Corvane;

/// <summary>Sends events to the statistics service.</summary>
public interface IStatisticService
{
    /// <summary>No event waits.</summary>
    bool IsEmpty { get; }

    void AddEvent(IStatisticEvent statisticEvent);
    void AddEvents(IEnumerable<IStatisticEvent> events);
    Task Flush(CancellationToken cancellation = default);
}
