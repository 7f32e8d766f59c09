namespace Corvane;

/// <summary>An event in which players dig a field.</summary>
public class GoldDiggerEventData : ScheduledEventData, IEventWithShopData, IEventWithLifeShopData, IEventWithMainRewardData
{
    /// <summary>Never changed while the event runs: players' fields are stored by it.</summary>
    public FieldSettings field = new();

    /// <summary>What digs a place.</summary>
    public ItemStack eventCurrencyCost;

    public EventCurrencyShopData? eventCostShop;
    public EventMainRewardData mainReward = new();
    public EventShopData eventShop = new();

    /// <summary>Speaks in the event's lessons.</summary>
    public CharacterData? tutorialCharacter;

    /// <summary>The first gifts of shovels that come without a wait.</summary>
    public int freeScoopNoCooldownCount = 1;

    public override Type ProgressType => typeof(GoldDiggerEventProgress);
    public override Type ResultType => typeof(GoldDiggerEventResult);
    public override LocationType Location => LocationType.GoldDiggerMiniGame;
    public override MiniGameType MiniGameType => MiniGameType.GoldDigger;
    public ItemStack EventCurrencyCost => eventCurrencyCost;
    public EventCurrencyShopData CurrencyShopData => eventCostShop!;
    public EventMainRewardData MainRewardData => mainReward;
    public EventShopData ShopData => eventShop;

    public override IEnumerable<IDataValidate> GetValidationComponents() => [field];

    public ItemStack GetEventCurrencyCost(int amount) => eventCurrencyCost.WithAmount(amount);

    public ItemStack GetCurrencyAmountOnStart() => GetEventCurrencyCost(GetStockExchangeInfo().GetCurrencyAmountOnStart);

    public EventCurrencyStockExchange GetStockExchangeInfo() => CurrencyShopData.exchange;

    public IStockExchangeInfo? Exchange(EventCostItem currency) => currency.itemId == eventCurrencyCost.itemId ? GetStockExchangeInfo() : null;
}
