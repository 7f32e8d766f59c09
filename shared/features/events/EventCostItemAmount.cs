namespace Corvane;

/// <summary>The player's amount of one event currency, such as the lives of a mini-game.</summary>
public sealed class EventCostItemAmount : AccumulatableAmount
{
    public EventCostItem? item { get; internal set; }

    public sealed class Collection : ItemCollection<EventCostItem, EventCostItemAmount>;
}
