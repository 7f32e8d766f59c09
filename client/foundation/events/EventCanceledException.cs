namespace Corvane;

/// <summary>Thrown to code that waits for an event when the game restarts, because the event will never come.</summary>
public sealed class EventCanceledException(Type type) : Exception($"Event {type.Name} was cancelled")
{
    public Type type { get; } = type;
}
