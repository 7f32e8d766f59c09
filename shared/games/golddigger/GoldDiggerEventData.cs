namespace Corvane;

/// <summary>An event in which the player digs in a field to find rewards. Digging costs shovels, which are the event's currency.</summary>
public class GoldDiggerEventData : ScheduledEventData, IEventWithShopData, IEventWithLifeShopData, IEventWithMainRewardData
{
    /// <summary>The field in which the player digs. It must not be changed while the event is running, because profiles refer to its cells.</summary>
    public FieldSettings field = new();

    /// <summary>The price of digging one cell, usually one shovel.</summary>
    public ItemStack eventCurrencyCost;

    /// <summary>Where players get shovels: how many they have at the start, how many they get for free, and the packs for sale. Every event needs it.</summary>
    public EventCurrencyShopData? eventCostShop;

    /// <summary>The main rewards. They cost keys, which the player finds in the field.</summary>
    public EventMainRewardData mainReward = new();

    /// <summary>The shop for items and decorations, which is open only during the event.</summary>
    public EventShopData eventShop = new();

    /// <summary>The character who speaks in the event's tutorials and stands on its main screen.</summary>
    public CharacterData? tutorialCharacter;

    /// <summary>The number of times that the player can collect free shovels at the start of the event without waiting in between.</summary>
    public int freeScoopNoCooldownCount = 1;

    public override Type ProgressType => typeof(GoldDiggerEventProgress);
    public override Type ResultType => typeof(GoldDiggerEventResult);
    public override LocationType Location => LocationType.GoldDiggerMiniGame;
    public override MiniGameType MiniGameType => MiniGameType.GoldDigger;

    // The settings as other code reads them, for all events that have these parts.

    public ItemStack EventCurrencyCost => eventCurrencyCost;
    public EventCurrencyShopData CurrencyShopData => eventCostShop!;
    public EventMainRewardData MainRewardData => mainReward;
    public EventShopData ShopData => eventShop;

    public EventCurrencyStockExchange GetStockExchangeInfo() => CurrencyShopData.exchange;

    public override IEnumerable<IDataValidate> GetValidationComponents() => [field];

    /// <summary>Returns a stack of shovels.</summary>
    public ItemStack GetEventCurrencyCost(int amount) => eventCurrencyCost.WithAmount(amount);

    /// <summary>Returns the shovels with which the player starts.</summary>
    public ItemStack GetCurrencyAmountOnStart() => GetEventCurrencyCost(GetStockExchangeInfo().GetCurrencyAmountOnStart);

    /// <summary>Returns the price of shovels and how they refill, or null if the currency isn't that of this event.</summary>
    public IStockExchangeInfo? Exchange(EventCostItem currency) => currency.itemId == eventCurrencyCost.itemId ? GetStockExchangeInfo() : null;
}
