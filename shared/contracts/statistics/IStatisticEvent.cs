namespace Corvane;

/// <summary>An event that is sent to analytics.</summary>
public interface IStatisticEvent
{
    /// <summary>The event's document in a new stream. The caller must dispose the stream.</summary>
    MemoryStream Data { get; }

    string PartitionKey { get; }
}

/// <summary>Collects the analytics events of a profile until <see cref="Flush"/> sends them.</summary>
public interface IStatisticEventReceiver : IDisposable
{
    void AddEvent(IStatisticEvent statisticEvent);

    void AddEvents(IEnumerable<IStatisticEvent> events)
    {
        foreach (var statisticEvent in events)
            AddEvent(statisticEvent);
    }

    void Clear();
    void Flush();
}
