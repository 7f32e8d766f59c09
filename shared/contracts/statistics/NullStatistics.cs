/*
 * Implements both statistics interfaces without storing anything: the service passes events to the
 * shared receiver, which reads each event's Data and disposes the stream at once.
 */
namespace Corvane;

/// <summary>Discards all events, but creates their documents first, so that invalid events still cause errors.</summary>
public sealed class NullStatisticEventReceiver : IStatisticEventReceiver
{
    /// <summary>
    /// Typed as the interface because AddEvents is a default method there and can't be called
    /// through the class.
    /// </summary>
    public static readonly IStatisticEventReceiver Instance = new NullStatisticEventReceiver();

    public void AddEvent(IStatisticEvent statisticEvent) => statisticEvent.Data.Dispose();

    public void Clear() { }

    public void Flush() { }

    public void Dispose() { }
}

/// <inheritdoc cref="NullStatisticEventReceiver"/>
public sealed class NullStatisticService : IStatisticService
{
    public static readonly NullStatisticService Instance = new();

    public bool IsEmpty => true;

    public void AddEvent(IStatisticEvent statisticEvent) => NullStatisticEventReceiver.Instance.AddEvent(statisticEvent);

    public void AddEvents(IEnumerable<IStatisticEvent> events) => NullStatisticEventReceiver.Instance.AddEvents(events);

    public Task Flush(CancellationToken cancellation = default) => Task.CompletedTask;
}
