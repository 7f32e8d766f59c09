using Corvane.Modules;

namespace Corvane;

/// <summary>How a season generates its daily quests and their targets.</summary>
public class SeasonPassDailyQuestsGeneratorData : IDataValidate
{
    /// <summary>A divisor for the number of items that quests ask for, depending on the player's level. Each kind of production building has its own.</summary>
    /// <remarks>
    /// The number is <see cref="questAwardPointsValue"/>, divided by this value and by the item's complexity. For animal products, it is
    /// then multiplied by the estimated number of pens in use.
    /// </remarks>
    public LevelDependency fieldsCoeffs;

    /// <inheritdoc cref="fieldsCoeffs"/>
    public LevelDependency farmsCoeffs;

    /// <inheritdoc cref="fieldsCoeffs"/>
    public LevelDependency factoriesCoeffs;

    /// <summary>The assumed share of the player's animal buildings in use, from 0 to 1. With a higher share, quests ask for more animal products.</summary>
    public float useFarmsRate = .85f;

    public GenericQuestsSettings[] genericQuestsCoeffs = [];

    public int questAwardPointsValue = 10;

    /// <summary>How much less likely a quest becomes after a day on which it was given, and how fast it becomes likely again.</summary>
    public WeightSettings questTypeWeightSettings = new();

    /// <summary>How much less likely an item becomes after a day on which a quest has asked for it, and how fast it becomes likely again.</summary>
    public WeightSettings questItemTypeWeightSettings = new();

    public AvailableBuildingsData[] availableBuildingsSettings = [];
    public AvailableBuildingsData[] availableBuildingsInitialSettings = [];

    /// <summary>The maximum number of quests per day.</summary>
    public int maxQuests = 3;

    /// <summary>The number of days at the start of the season on which the player gets easier quests.</summary>
    public int initialQuests = 2;

    public SeasonPassDailyQuestData[] dailyQuests = [];
    public SeasonPassDailyQuestData[] initialDailyQuests = [];

    /// <summary>Returns how many times a daily quest asks for an action, such as completing an order. Null if no number is configured.</summary>
    public float? GetGenericQuestCoef(Quests.QuestTrigger trigger) => Array.Find(genericQuestsCoeffs, settings => settings.questTrigger == trigger)?.coef;

    public AvailableBuildingsData? GetAvailableBuildingData(ItemSource source, bool isInitial) =>
        Array.Find(isInitial ? availableBuildingsInitialSettings : availableBuildingsSettings, settings => settings.itemSource == source);

    public void Validate(Validation.Context context, Validation.Result result)
    {
        if (dailyQuests.Any(quest => quest.ProfileQuestType == typeof(MinigameQuestProgress)))
            result.LogError("Задания миниигр нельзя добавлять в конфиг SeasonPassData. Нужно добавить их в конфиг типа EventData", Validation.Flags.Default);
    }

    public class WeightSettings
    {
        public int maxWeight = 10;

        /// <summary>How much the weight of a quest or item rises on a day on which it wasn't chosen.</summary>
        public int incrementWeightValue = 2;

        /// <summary>How much the weight of a quest or item falls on a day on which it was chosen.</summary>
        public int decrementWeightValue = 3;
    }

    public class GenericQuestsSettings
    {
        public Quests.QuestTrigger questTrigger;
        public float coef;
    }

    /// <summary>The buildings and items that quests about one kind of production may ask for.</summary>
    public class AvailableBuildingsData
    {
        public ItemSource itemSource;
        public BuildingData[] excludeBuildings = [];
        public ItemData[] excludeItems = [];

        /// <summary>If not empty, quests may ask only for these items, and <see cref="excludeItems"/> is ignored.</summary>
        public ItemData[] includeItems = [];

        /// <summary>Returns the buildings whose products quests may ask for at a player level.</summary>
        public IEnumerable<ProductionBuildingData> GetBuildings(int level) => ItemsMap.Instance.AvailableProductionBuildings(level).Where(Allows);

        /// <summary>Returns the items that quests may ask for at a player level, once for each recipe that makes them.</summary>
        public IEnumerable<ItemData> GetItems(int level) =>
            from building in GetBuildings(level)
            from recipe in building.recipes!.elements
            where recipe.CanUse
            from reward in recipe.rewards
            where reward.item is not null && Allows(reward.itemId)
            select reward.item;

        bool Allows(ProductionBuildingData building) => building.recipes?.ItemSource == itemSource && !excludeBuildings.Any(building.Equals);

        bool Allows(ItemId item) => includeItems.Length > 0
            ? includeItems.Any(allowed => allowed.itemId == item)
            : excludeItems.All(excluded => excluded.itemId != item);
    }
}
