namespace Corvane;

/// <summary>An event in which the player digs in a field to find rewards.</summary>
public class GoldDiggerEventData : ScheduledEventData, IEventWithShopData, IEventWithLifeShopData, IEventWithMainRewardData
{
    /// <summary>The field in which the player digs. It must not be changed while the event is running, because profiles refer to its cells.</summary>
    public FieldSettings field = new();

    /// <summary>The price of digging one cell, usually a shovel.</summary>
    public ItemStack eventCurrencyCost;

    public EventCurrencyShopData? eventCostShop;
    public EventMainRewardData mainReward = new();
    public EventShopData eventShop = new();

    /// <summary>The character who speaks in the event's tutorials and stands on its main screen.</summary>
    public CharacterData? tutorialCharacter;

    /// <summary>The number of times that the player can collect free shovels at the start of the event without waiting in between.</summary>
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
