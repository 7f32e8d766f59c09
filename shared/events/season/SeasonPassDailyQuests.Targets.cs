using Corvane.Modules;

namespace Corvane;

// Determines what the tasks of new quests ask for, and how much of it. The generator first removes quests for which HasTarget is false, and calls
// GetCustomData only for those that it has chosen. "Custom data" is a target that replaces the one in the task's record.
public sealed partial class SeasonPassDailyQuests
{
    /// <summary>Returns whether <see cref="GetCustomData"/> can create a target for every task of the quest.</summary>
    /// <remarks>
    /// This is a separate check, because creating a target draws random numbers, and most of the quests that are checked aren't chosen. Whatever
    /// <see cref="GetCustomData"/> needs for a kind of task must be checked here.
    /// </remarks>
    bool HasTarget(SeasonPassData season, QuestBaseData quest) => quest.elements.All(step => step switch
    {
        GenericTriggerStep generic => season.dailyQuestsGeneratorData.GetGenericQuestCoef(generic.trigger) is not null,
        CollectRecipeStep collect => GetItems(season, collect).Count > 0,
        _ => true,
    });

    /// <summary>Creates the target of a task, or returns null if the configured target applies.</summary>
    /// <remarks>
    /// Each kind of task needs a target of a certain class, because profiles store only the target's values, not its class.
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
    /// <returns>
    /// With a factor of 10, 43 becomes 40, 45 becomes 50, and 4 becomes 10, because 0 is no target. Half of an odd factor is rounded down, so with a
    /// factor of 5, 42 becomes 45.
    /// </returns>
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
            ItemSource.Factory => Round(GetAmount(settings.factoriesCoeffs)),
            ItemSource.Field => Round(GetAmount(settings.fieldsCoeffs)),
            ItemSource.Animals => Round(GetAmount(settings.farmsCoeffs) * (settings.useFarmsRate * item.GetProductionBuildingLimit())),
            _ => 1,
        };

        float GetAmount(LevelDependency coefficients) =>
            settings.questAwardPointsValue / OneIfMissing(coefficients.GetAtLevel(currentLevel)) / OneIfMissing(item.complexity);

        static float OneIfMissing(float divisor) => divisor > 0 ? divisor : 1;

        static int Round(float value) => Math.Max(1, IntMath.Truncate(MathF.Round(value)));
    }

    /// <summary>Returns the items that a task may ask for. Items from several recipes appear several times, so they are chosen more often.</summary>
    List<ItemData> GetItems(SeasonPassData season, CollectRecipeStep step) => [.. GetSettings(season, step)?.GetItems(currentLevel) ?? []];

    /// <summary>Returns which products of the task's kind of production the season's quests may ask for. Null if it has no quests about them.</summary>
    SeasonPassDailyQuestsGeneratorData.AvailableBuildingsData? GetSettings(SeasonPassData season, CollectRecipeStep step) =>
        season.dailyQuestsGeneratorData.GetAvailableBuildingData(step.itemSource, IsInitialCreation(season));
}
