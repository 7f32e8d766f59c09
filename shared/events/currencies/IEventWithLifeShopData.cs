namespace Corvane;

/// <summary>An event with a shop for its currency, such as shovels.</summary>
public interface IEventWithLifeShopData : IEventWithCost
{
    EventCurrencyShopData CurrencyShopData { get; }
}
