namespace Corvane;

/// <summary>Writes the analytics events to the log.</summary>
public sealed class StatisticEventReceiverStub : IStatisticEventReceiver
{
    public void AddEvent(IStatisticEvent statisticEvent) => Logger.Current.Log($"[ANALYTICS] {statisticEvent}");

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
