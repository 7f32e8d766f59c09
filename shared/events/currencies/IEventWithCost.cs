namespace Corvane;

/// <summary>An event that has its own currency, such as lives or shovels, which the player needs to play it.</summary>
public interface IEventWithCost : IStockExchange<EventCostItem>
{
    /// <summary>The price of one game, or of digging one cell, in the event's currency.</summary>
    ItemStack EventCurrencyCost { get; }

    /// <summary>Returns the amount of the event's currency with which the player starts.</summary>
    ItemStack GetCurrencyAmountOnStart();

    EventCurrencyStockExchange GetStockExchangeInfo();
}
