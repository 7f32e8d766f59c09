namespace Corvane;

/// <summary>The settings of the architecture bureau: series of orders that earn compasses, and the chests that compasses buy.</summary>
public class ArchitectureBureauData : GameItemSingleton<ArchitectureBureauData>, IHasPrerequisites, IOrderAwardData
{
    /// <summary>The compensation for a decoration that the player already has.</summary>
    public class ExchangeData
    {
        public CitySurpriseDecorSlotData.Rarity rarity;
        public ItemStack cost;
    }

    public class OrderData
    {
        /// <summary>The range for the difficulty of each item of the order: the item's complexity, multiplied by its amount.</summary>
        public Range difficulty;

        /// <summary>The maximum production time for the required amount of an item. Applies to each of the order's items separately.</summary>
        public Duration maxDuration;
    }

    public SceneId needCitySlot;
    public SpecialItemData silverCompass = null!;
    public SpecialItemData goldCompass = null!;
    public SurpriseDecorChest[] chests = [];

    /// <summary>The compensation for a decoration that the player already has, depending on its rarity.</summary>
    public ExchangeData[] exchangeDatas = [];

    public MovableEntityData citizenEntityData = null!;

    /// <summary>How long the icon above a citizen is shown after a new decoration was built, in seconds.</summary>
    public float citizenTooltipDelay = 4.5f;

    /// <summary>The time limit of a series of orders.</summary>
    public Duration ordersDuration;

    /// <summary>The time between the end of a series of orders and the start of the next one.</summary>
    public Duration ordersCooldown;

    /// <summary>The number of orders in a series.</summary>
    public int ordersCount;

    /// <summary>The chest for completing a series of orders.</summary>
    public FixedChest ordersReward = null!;

    /// <summary>The number of player levels after which orders can ask for a newly available item.</summary>
    public int itemsLevelOffset = 2;

    /// <summary>The factor by which items that the order board doesn't ask for are more likely.</summary>
    public int maxItemWeight = 2;

    /// <summary>The maximum amount of an item in an order, depending on what produces the item.</summary>
    public SourceLimit[] amountLimits = [];

    /// <summary>The possible numbers of items in an order, with their probabilities.</summary>
    public WeightedItem<int>[] slotCountWeights = [];

    /// <summary>The settings for each order of a series. The last entry applies to all further orders.</summary>
    public OrderData[] orders = [];

    public LevelDependency expMultiplier;
    public LevelDependency moneyMultiplier;
    public float expToMoneyConversion = 1;
    public float maxExpMoneyConversionFactor = 0.3f;
    public CitySurpriseDecorSlotData? tutorialDecorReward;

    public LevelDependency ExpMultiplier => expMultiplier;
    public LevelDependency MoneyMultiplier => moneyMultiplier;
    public float ExpToMoneyConversion => expToMoneyConversion;
    public float MaxExpMoneyConversionFactor => maxExpMoneyConversionFactor;

    public SpecialItemData[] Compasses => [silverCompass, goldCompass];

    /// <summary>The player's level from which the bureau can be built.</summary>
    public int Level => CityData.Instance.GetBuildingUnlockLevel(needCitySlot);

    public Requirement? GetRequirement() => Requirement.CityBuildingUnlockedAndBuilt(needCitySlot);

    /// <summary>Returns the highest unlock level of the items that orders can ask for.</summary>
    /// <param name="level">The player's level.</param>
    public int GetItemsLevel(int level) => Math.Max(1, Math.Min(level, level - itemsLevelOffset));

    public ItemStack GetExchange(CitySurpriseDecorSlotData.Rarity rarity) =>
        Array.Find(exchangeDatas, exchange => exchange.rarity == rarity)?.cost ?? ItemStack.None;

    /// <summary>Returns whether the item is a compass, with which the player buys chests of the bureau.</summary>
    public bool HasItem(ItemId item) => item == silverCompass.itemId || item == goldCompass.itemId;

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (exchangeDatas.Length == 0)
            Error("Не заполнен exchangeDatas");
        if (exchangeDatas.DistinctBy(exchange => exchange.rarity).Count() < exchangeDatas.Length)
            Error("В массиве компенсации дубликатов есть повторяющиеся типы редкости");
        if (exchangeDatas.Length < Enum.GetValues<CitySurpriseDecorSlotData.Rarity>().Length)
            Error("Не для всех типов редкости указана компенсация за дубль");
        if (tutorialDecorReward is null)
            Error("He задан декор для выдачи в туториале");

        void Error(string message) => result.LogError(message, Validation.Flags.Default);
    }
}
