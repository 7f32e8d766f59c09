namespace Corvane;

/// <summary>An event in which players dig a field.</summary>
public class GoldDiggerEventData : ScheduledEventData, IEventWithShopData, IEventWithLifeShopData, IEventWithMainRewardData
{
    /// <summary>What digs a place.</summary>
    public ItemStack eventCurrencyCost;

    public EventCurrencyShopData? eventCostShop;
    public EventMainRewardData mainReward = new();
    public EventShopData eventShop = new();

    public override Type ProgressType => typeof(GoldDiggerEventProgress);
    public ItemStack EventCurrencyCost => eventCurrencyCost;
    public EventCurrencyShopData CurrencyShopData => eventCostShop!;
    public EventMainRewardData MainRewardData => mainReward;
    public EventShopData ShopData => eventShop;

    public ItemStack GetCurrencyAmountOnStart() => eventCurrencyCost.WithAmount(GetStockExchangeInfo().GetCurrencyAmountOnStart);

    public EventCurrencyStockExchange GetStockExchangeInfo() => CurrencyShopData.exchange;

    public IStockExchangeInfo? Exchange(EventCostItem currency) => currency.itemId == eventCurrencyCost.itemId ? GetStockExchangeInfo() : null;
}

/// <summary>Progress with such an event. It needs the field to be played.</summary>
public abstract class GoldDiggerEventProgress : ScheduledEventPromoProgress<GoldDiggerEventData>;
