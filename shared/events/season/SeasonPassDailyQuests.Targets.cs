using Corvane.Modules;

namespace Corvane;

// Determines what the tasks of new quests ask for, and how much of it. "Custom data" is a target that replaces the one in the task's record.
public sealed partial class SeasonPassDailyQuests
{
    /// <summary>Returns whether <see cref="GetCustomData"/> can create a target for every task of the quest.</summary>
    /// <remarks>This is a separate check, because creating a target draws random numbers, and most of the quests that are checked aren't chosen.</remarks>
    bool HasTarget(SeasonPassData season, QuestBaseData quest) => quest.elements.All(step => step switch
    {
        GenericTriggerStep generic => season.dailyQuestsGeneratorData.GetGenericQuestCoef(generic.trigger) is not null,
        CollectRecipeStep collect => GetItems(season, collect).Count > 0,
        _ => true,
    });

    /// <summary>Creates the target of a task, or returns null if the configured target applies.</summary>
    /// <remarks>
    /// Call this only for quests for which <see cref="HasTarget"/> is true. Each task needs a target of a certain class, because profiles store only
    /// the target's values, not its class.
    /// </remarks>
    QuestProgress.BaseQuestStepData? GetCustomData(SeasonPassData season, QuestStep step) => step switch
    {
        GenericTriggerStep generic =>
            new QuestProgress.BaseQuestStepData { value = season.dailyQuestsGeneratorData.GetGenericQuestCoef(generic.trigger)!.Value },
        CollectRecipeStep collect => GetCustomDataForRecipe(season, collect),
        MinigameLevelCompleteStep game => new QuestProgress.BaseQuestStepData { value = DrawTarget(game) },
        _ => null,
    };

    /// <summary>Draws the target of a task about a mini-game. Rounds it to a multiple of <see cref="MinigameLevelCompleteStep.targetRangeFactor"/>.</summary>
    /// <returns>The nearest multiple, but at least the factor itself: with a factor of 10, 43 becomes 40 and 4 becomes 10.</returns>
    static int DrawTarget(MinigameLevelCompleteStep step)
    {
        int value = RNG.Instance.Range(step.targetRange.min, step.targetRange.max + 1);
        if (!step.RoundTargetValue)
            return value;
        int factor = step.targetRangeFactor;
        int below = value / factor * factor;
        bool isNearerBelow = value - below < factor / 2;
        return below >= 1 && isNearerBelow ? below : below + factor;
    }

    /// <summary>Creates the target of a task about products: one of the possible items, and its amount.</summary>
    QuestProgress.ItemQuestStepData GetCustomDataForRecipe(SeasonPassData season, CollectRecipeStep step)
    {
        // The shuffle decides between items of the same weight.
        var item = GetItems(season, step).Shuffle().OrderByDescending(item => GetWeight(season, item)).First();
        return new() { value = GetCustomValueForRecipe(season, step, item), anyItem = [item] };
    }

    /// <summary>Returns how many pieces of an item a task asks for.</summary>
    /// <remarks>
    /// All quests should take about the same effort. So valuable ("complex") items are needed in smaller numbers: with
    /// <see cref="SeasonPassDailyQuestsGeneratorData.questAwardPointsValue"/> 10 and the coefficient 0.5, a task asks for 20 pieces of
    /// complexity 1, or 5 pieces of complexity 4. For animal products, this is the number per pen in use.
    /// Client and server must get the same number, so don't change the precision or the rounding. Halves are rounded to even numbers.
    /// </remarks>
    int GetCustomValueForRecipe(SeasonPassData season, CollectRecipeStep step, ItemData item)
    {
        var settings = season.dailyQuestsGeneratorData;
        return step.itemSource switch
        {
            ItemSource.Factory => Round(Share(settings.factoriesCoeffs)),
            ItemSource.Field => Round(Share(settings.fieldsCoeffs)),
            ItemSource.Animals => Round(Share(settings.farmsCoeffs) * (settings.useFarmsRate * item.GetProductionBuildingLimit())),
            _ => 1,
        };

        float Share(LevelDependency coefficients) => settings.questAwardPointsValue / Divisor(coefficients.GetAtLevel(currentLevel)) / Divisor(item.complexity);

        static float Divisor(float value) => value > 0 ? value : 1;

        static int Round(float value) => Math.Max(1, IntMath.Truncate(MathF.Round(value)));
    }

    /// <summary>Returns the items that a task may ask for. Items from several recipes appear several times, so they are chosen more often.</summary>
    List<ItemData> GetItems(SeasonPassData season, CollectRecipeStep step)
    {
        if (GetSettings(season, step) is not { } settings)
            return [];
        return
        [
            .. from building in GetBuildings(settings)
            from recipe in building.recipes!.elements
            where recipe.CanUse
            from reward in recipe.rewards
            where reward.item is not null && settings.Allows(reward.itemId)
            select reward.item,
        ];
    }

    /// <summary>Returns the buildings whose products a task may ask for.</summary>
    /// <param name="settings">The result of <see cref="GetSettings"/>. If it is null, there are no such buildings.</param>
    IEnumerable<ProductionBuildingData> GetBuildings(SeasonPassDailyQuestsGeneratorData.AvailableBuildingsData? settings) =>
        settings is null ? [] : ItemsMap.Instance.AvailableProductionBuildings(currentLevel).Where(settings.Allows);

    /// <summary>Returns which products of the task's kind of production the season's quests may ask for. Null if it has no quests about them.</summary>
    SeasonPassDailyQuestsGeneratorData.AvailableBuildingsData? GetSettings(SeasonPassData season, CollectRecipeStep step) =>
        season.dailyQuestsGeneratorData.GetAvailableBuildingData(step.itemSource, IsInitialCreation(season));
}
