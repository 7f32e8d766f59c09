namespace Corvane;

/// <summary>Sends events to analytics.</summary>
public interface IStatisticService
{
    /// <summary>Whether no events are waiting to be sent.</summary>
    bool IsEmpty { get; }

    void AddEvent(IStatisticEvent statisticEvent);
    void AddEvents(IEnumerable<IStatisticEvent> events);
    Task Flush(CancellationToken cancellation = default);
}
