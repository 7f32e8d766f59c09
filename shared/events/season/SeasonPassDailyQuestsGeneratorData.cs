using Corvane.Modules;

namespace Corvane;

/// <summary>The settings from which a season generates its daily quests.</summary>
/// <remarks>
/// <para>A quest about an item asks for this amount:</para>
/// <code>questAwardPointsValue / coefficient / item.complexity</code>
/// <para>The coefficient depends on the kind of production and on the player's level. The higher it is, the easier are the quests. For animal products,
/// the result is multiplied by <c>useFarmsRate</c> and by the number of pens that the player can own.</para>
/// </remarks>
public partial class SeasonPassDailyQuestsGeneratorData : IDataValidate
{
    /// <summary>The coefficient for crops.</summary>
    public LevelDependency fieldsCoeffs;

    /// <summary>The coefficient for animal products.</summary>
    public LevelDependency farmsCoeffs;

    /// <summary>The coefficient for products of factories.</summary>
    public LevelDependency factoriesCoeffs;

    /// <summary>The share of the pens that players are assumed to use, from 0 to 1.</summary>
    public float useFarmsRate = .85f;

    /// <summary>The targets of quests about actions, such as completing an order. Quests about actions that aren't listed here are never given.</summary>
    public GenericQuestsSettings[] genericQuestsCoeffs = [];

    /// <summary>The points that a quest is worth. They only determine the amounts: what the player gets is in the record of each quest.</summary>
    public int questAwardPointsValue = 10;

    /// <summary>How soon a quest can be given again.</summary>
    public WeightSettings questTypeWeightSettings = new();

    /// <summary>How soon quests can ask for the same item again.</summary>
    public WeightSettings questItemTypeWeightSettings = new();

    /// <summary>The products for which quests may ask, with one entry for each kind of production. Quests about other kinds are never given.</summary>
    public AvailableBuildingsData[] availableBuildingsSettings = [];

    /// <summary>Replaces <see cref="availableBuildingsSettings"/> on the first days.</summary>
    public AvailableBuildingsData[] availableBuildingsInitialSettings = [];

    /// <summary>The maximum number of quests per day.</summary>
    public int maxQuests = 3;

    /// <summary>The number of first days, on which players get easier quests. Days on which the player doesn't play don't count.</summary>
    public int initialQuests = 2;

    /// <summary>The quests from which those of each day are chosen.</summary>
    public SeasonPassDailyQuestData[] dailyQuests = [];

    /// <summary>Replaces <see cref="dailyQuests"/> on the first days.</summary>
    public SeasonPassDailyQuestData[] initialDailyQuests = [];

    /// <summary>Returns how many times a quest asks for an action, or null if there are no quests about it.</summary>
    public float? GetGenericQuestCoef(Quests.QuestTrigger trigger) => Array.Find(genericQuestsCoeffs, settings => settings.questTrigger == trigger)?.coef;

    /// <summary>Returns the products of one kind of production for which quests may ask, or null if there are no quests about them.</summary>
    /// <param name="source">The kind of production.</param>
    /// <param name="isInitial">Whether it is one of the first days.</param>
    public AvailableBuildingsData? GetAvailableBuildingData(ItemSource source, bool isInitial) =>
        Array.Find(isInitial ? availableBuildingsInitialSettings : availableBuildingsSettings, settings => settings.itemSource == source);

    public void Validate(Validation.Context context, Validation.Result result)
    {
        // Quests about a mini-game belong to its event, because they can only be given while the event is running.
        if (dailyQuests.Any(quest => quest.ProfileQuestType == typeof(MinigameQuestProgress)))
            result.LogError("Задания миниигр нельзя добавлять в конфиг SeasonPassData. Нужно добавить их в конфиг типа EventData", Validation.Flags.Default);
    }

    /// <summary>The target of quests about one action.</summary>
    public class GenericQuestsSettings
    {
        public Quests.QuestTrigger questTrigger;

        /// <summary>The number of times that the player must do the action.</summary>
        public float coef;
    }

    /// <summary>How the weight of a quest or item changes from day to day. Those with the highest weights are chosen.</summary>
    public class WeightSettings
    {
        /// <summary>The weight of everything that wasn't chosen yet. No weight gets higher.</summary>
        public int maxWeight = 10;

        /// <summary>How much the weight rises on a day on which the quest or item isn't chosen.</summary>
        public int incrementWeightValue = 2;

        /// <summary>How much the weight falls on a day on which the quest or item is chosen.</summary>
        public int decrementWeightValue = 3;
    }
}
