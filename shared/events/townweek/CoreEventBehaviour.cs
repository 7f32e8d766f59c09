namespace Corvane;

/// <summary>Tells the great event what the player did; its current day decides whether that earns points.</summary>
public static partial class CoreEventBehaviour
{
    public static void TrySimpleDispatch<TEventType>(TEventType type, ItemId item, int count) where TEventType : struct, Enum =>
        Module.DispatchServerEvent(new SimpleEvent<TEventType>(type, item, count));

    /// <summary>Something that was done a number of times.</summary>
    public abstract class BaseEvent(ItemId sourceItem, int count) : IServerEvent
    {
        public ItemId SourceItem { get; } = sourceItem;
        public int Count { get; } = count;
    }

    public sealed class SimpleEvent<TEventType>(TEventType type, ItemId item, int count) : BaseEvent(item, count)
    {
        public TEventType EventTypeValue { get; } = type;
    }
}
