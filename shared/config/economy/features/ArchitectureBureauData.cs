namespace Corvane;

/// <summary>The architecture bureau: cycles of orders that earn compasses, and the chests that compasses buy.</summary>
public class ArchitectureBureauData : GameItemSingleton<ArchitectureBureauData>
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
}
