using Corvane.Modules;

namespace Corvane;

/// <summary>How a season finds its small tasks, and how much they ask for.</summary>
public class SeasonPassDailyQuestsGeneratorData : IDataValidate
{
    /// <summary>A task about goods asks for the points divided by this and by the complexity of the goods.</summary>
    public LevelDependency fieldsCoeffs;

    /// <inheritdoc cref="fieldsCoeffs"/>
    public LevelDependency farmsCoeffs;

    /// <inheritdoc cref="fieldsCoeffs"/>
    public LevelDependency factoriesCoeffs;

    /// <summary>The share of their animal houses that players use.</summary>
    public float useFarmsRate = .85f;

    public GenericQuestsSettings[] genericQuestsCoeffs = [];

    public int questAwardPointsValue = 10;

    /// <summary>What was asked for lately comes later again.</summary>
    public WeightSettings questTypeWeightSettings = new();

    /// <inheritdoc cref="questTypeWeightSettings"/>
    public WeightSettings questItemTypeWeightSettings = new();

    public AvailableBuildingsData[] availableBuildingsSettings = [];
    public AvailableBuildingsData[] availableBuildingsInitialSettings = [];

    /// <summary>Of one day.</summary>
    public int maxQuests = 3;

    /// <summary>So many days have easier tasks.</summary>
    public int initialQuests = 2;

    public SeasonPassDailyQuestData[] dailyQuests = [];
    public SeasonPassDailyQuestData[] initialDailyQuests = [];

    /// <summary>How often the thing must happen; none when nobody has set it.</summary>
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

        /// <summary>Regained on each day without it.</summary>
        public int incrementWeightValue = 2;

        /// <summary>Lost on each day with it.</summary>
        public int decrementWeightValue = 3;
    }

    public class GenericQuestsSettings
    {
        public Quests.QuestTrigger questTrigger;
        public float coef;
    }

    /// <summary>What tasks about goods may ask for.</summary>
    public class AvailableBuildingsData
    {
        public ItemSource itemSource;
        public BuildingData[] excludeBuildings = [];
        public ItemData[] excludeItems = [];

        /// <summary>Only these, if there are any.</summary>
        public ItemData[] includeItems = [];

        public bool Allows(ProductionBuildingData building) =>
            building.recipes?.ItemSource == itemSource && !excludeBuildings.Any(building.Equals);

        public bool Allows(ItemId item) => includeItems.Length > 0
            ? includeItems.Any(allowed => allowed.itemId == item)
            : excludeItems.All(excluded => excluded.itemId != item);
    }
}
