namespace Corvane;

/// <summary>Nobody will hear of the event any more: the game restarts.</summary>
public sealed class EventCanceledException(Type type) : Exception($"Event {type.Name} was cancelled")
{
    public Type type { get; } = type;
}
