namespace Corvane;

/// <summary>An event for the statistics service.</summary>
public interface IStatisticEvent
{
    /// <summary>The event's document in a new stream, which the reader disposes.</summary>
    MemoryStream Data { get; }

    string PartitionKey { get; }
}

/// <summary>Collects the events of a profile until they are flushed.</summary>
public interface IStatisticEventReceiver : IDisposable
{
    void AddEvent(IStatisticEvent statisticEvent);
    void AddEvents(IEnumerable<IStatisticEvent> events);
    void Clear();
    void Flush();
}
