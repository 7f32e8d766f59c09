namespace Corvane;

/// <summary>An event that is played for a currency of its own.</summary>
public interface IEventWithCost : IStockExchange<EventCostItem>
{
    /// <summary>The currency, and how much of it one game costs.</summary>
    ItemStack EventCurrencyCost { get; }

    /// <summary>What the player has of it when the event begins.</summary>
    ItemStack GetCurrencyAmountOnStart();

    EventCurrencyStockExchange GetStockExchangeInfo();
}
