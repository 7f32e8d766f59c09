namespace Corvane;

/// <summary>Shows the events in the log.</summary>
public sealed class StatisticEventReceiverStub : IStatisticEventReceiver
{
    public void AddEvent(IStatisticEvent statisticEvent) => Logger.Current.Log($"[ANALYTICS] {statisticEvent}");

    public void AddEvents(IEnumerable<IStatisticEvent> events)
    {
        foreach (var statisticEvent in events)
            AddEvent(statisticEvent);
    }

    public void Clear()
    {
    }

    public void Flush()
    {
    }

    public void Dispose()
    {
    }
}
