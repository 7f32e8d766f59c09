using Corvane.Modules;

namespace Corvane;

// Determines the targets of new daily quests: which crop a quest about fields asks for, for example, and how much of it. "Custom data" is such a target, which
// replaces the one in the task's record. The generator first removes quests for which HasTarget is false, and calls GetCustomData for those that it has chosen.
// Client and server must get the same targets, so don't change the precision, the rounding or the order in which random numbers are drawn.
public sealed partial class SeasonPassDailyQuests
{
    /// <summary>Returns whether the season has a target for every task of the quest.</summary>
    bool HasTarget(SeasonPassData season, QuestBaseData quest) => quest.elements.All(step => FindTarget(season, step) is not null);

    /// <summary>Creates the target of a task, or returns null if the configured target applies. <see cref="HasTarget"/> must be true for its quest.</summary>
    QuestProgress.BaseQuestStepData? GetCustomData(SeasonPassData season, QuestStep step) => FindTarget(season, step)!();

    /// <summary>Returns a function that creates the target of a task, or null if the season has no target for it.</summary>
    /// <remarks>
    /// This is a function because creating a target can draw random numbers, and many quests are only checked, but not chosen. Each kind of task needs a target
    /// of a certain class, because profiles store only the target's values, not its class.
    /// </remarks>
    Func<QuestProgress.BaseQuestStepData?>? FindTarget(SeasonPassData season, QuestStep step)
    {
        switch (step)
        {
            case GenericTriggerStep generic:
                float? count = season.dailyQuestsGeneratorData.GetGenericQuestCoef(generic.trigger);
                return count is null ? null : () => new() { value = count.Value };
            case CollectRecipeStep collect:
                var items = GetItems(season, collect);
                return items.Count == 0 ? null : () => GetCustomDataForRecipe(season, collect, items);
            case MinigameLevelCompleteStep game:
                return () => new() { value = DrawTarget(game) };
            default:
                return () => null; // The configured target applies.
        }
    }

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
    QuestProgress.ItemQuestStepData GetCustomDataForRecipe(SeasonPassData season, CollectRecipeStep step, List<ItemData> items)
    {
        // The shuffle decides between items of the same weight.
        var item = items.Shuffle().OrderByDescending(item => GetWeight(season, item)).First();
        return new() { value = GetCustomValueForRecipe(season, step, item), anyItem = [item] };
    }

    /// <summary>Returns how many pieces of an item a task asks for.</summary>
    /// <remarks>
    /// All quests should take about the same effort. So valuable ("complex") items are needed in smaller numbers: with
    /// <see cref="SeasonPassDailyQuestsGeneratorData.questAwardPointsValue"/> 10 and the coefficient 0.5, a task asks for 20 pieces of
    /// complexity 1, or 5 pieces of complexity 4. For animal products, this is the number per pen in use. Halves are rounded to even numbers.
    /// </remarks>
    int GetCustomValueForRecipe(SeasonPassData season, CollectRecipeStep step, ItemData item)
    {
        var settings = season.dailyQuestsGeneratorData;
        float amount = step.itemSource switch
        {
            ItemSource.Factory => GetAmount(settings.factoriesCoeffs),
            ItemSource.Field => GetAmount(settings.fieldsCoeffs),
            ItemSource.Animals => GetAmount(settings.farmsCoeffs) * (settings.useFarmsRate * item.GetProductionBuildingLimit()),
            _ => 1,
        };
        return Math.Max(1, IntMath.Truncate(MathF.Round(amount)));

        float GetAmount(LevelDependency coefficients) =>
            settings.questAwardPointsValue / OneIfMissing(coefficients.GetAtLevel(currentLevel)) / OneIfMissing(item.complexity);

        static float OneIfMissing(float divisor) => divisor > 0 ? divisor : 1;
    }

    /// <summary>Returns the items that a task may ask for. Items from several recipes appear several times, so they are chosen more often.</summary>
    List<ItemData> GetItems(SeasonPassData season, CollectRecipeStep step) => [.. GetSettings(season, step)?.GetItems(currentLevel) ?? []];

    /// <summary>Returns which products of the task's kind of production the season's quests may ask for. Null if it has no quests about them.</summary>
    SeasonPassDailyQuestsGeneratorData.AvailableBuildingsData? GetSettings(SeasonPassData season, CollectRecipeStep step) =>
        season.dailyQuestsGeneratorData.GetAvailableBuildingData(step.itemSource, IsInitialCreation(season));
}
