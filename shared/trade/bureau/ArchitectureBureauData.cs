namespace Corvane;

/// <summary>The architecture bureau: cycles of orders that earn compasses, and the chests that compasses buy.</summary>
public class ArchitectureBureauData : GameItemSingleton<ArchitectureBureauData>, IHasPrerequisites, IOrderAwardData
{
    /// <summary>What a decoration pays that the player already has.</summary>
    public class ExchangeData
    {
        public CitySurpriseDecorSlotData.Rarity rarity;
        public ItemStack cost;
    }

    public class OrderData
    {
        public Range difficulty;

        /// <summary>The order asks for nothing that takes longer to make.</summary>
        public Duration maxDuration;
    }

    public SceneId needCitySlot;
    public SpecialItemData silverCompass = null!;
    public SpecialItemData goldCompass = null!;
    public SurpriseDecorChest[] chests = [];

    /// <summary>One for each rarity.</summary>
    public ExchangeData[] exchangeDatas = [];

    public MovableEntityData citizenEntityData = null!;

    /// <summary>Seconds.</summary>
    public float citizenTooltipDelay = 4.5f;

    /// <summary>The length of a cycle.</summary>
    public Duration ordersDuration;

    /// <summary>Between two cycles.</summary>
    public Duration ordersCooldown;

    /// <summary>Orders in one cycle.</summary>
    public int ordersCount;

    /// <summary>For the last order of a cycle.</summary>
    public FixedChest ordersReward = null!;

    /// <summary>Orders ask for what the player could have so many levels ago.</summary>
    public int itemsLevelOffset = 2;

    public int maxItemWeight = 2;
    public SourceLimit[] amountLimits = [];
    public WeightedItem<int>[] slotCountWeights = [];

    /// <summary>The first order of a cycle, the second, and so on; the last entry serves all later ones.</summary>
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

    /// <summary>The player level at which the bureau can be built.</summary>
    public int Level => CityData.Instance.GetBuildingUnlockLevel(needCitySlot);

    public Requirement? GetRequirement() => Requirement.CityBuildingUnlockedAndBuilt(needCitySlot);

    /// <summary>The level whose items orders ask a player for.</summary>
    public int GetItemsLevel(int level) => Math.Max(1, Math.Min(level, level - itemsLevelOffset));

    public ItemStack GetExchange(CitySurpriseDecorSlotData.Rarity rarity) =>
        Array.Find(exchangeDatas, exchange => exchange.rarity == rarity)?.cost ?? ItemStack.None;

    /// <summary>The item is one of the compasses.</summary>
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
