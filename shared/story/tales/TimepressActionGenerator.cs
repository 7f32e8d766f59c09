using Corvane.Modules;

namespace Corvane;

/// <summary>Chooses the cost of a timed action at random, and calculates its time limit.</summary>
/// <remarks>
/// The time limit is the sum of a fixed part and the time in which the player can produce the cost. It is rounded, and then adapted to the action's
/// difficulty. The public fields are settings, which the content sets for each tale.
/// </remarks>
public partial class TimepressActionGenerator
{
    public sealed record TimepressData(ItemStack actionCost, Duration actionDuration);

    /// <summary>The maximum time limit, not including <see cref="DifficultyData.extraDuration"/>.</summary>
    static readonly Duration Longest = Duration.Days(60);

    /// <summary>The fixed part of the time limit.</summary>
    public Duration initialDuration = Duration.Minutes(30);

    /// <summary>The unit to which the time limit is rounded, or zero for no rounding.</summary>
    public Duration durationMultiple = Duration.Minutes(30);

    /// <summary>The number of animals that are assumed to produce an item at the same time.</summary>
    public int animalItemTimeDivider = 6;

    /// <summary>For each difficulty, how the time limit is rounded and extended or shortened.</summary>
    public DifficultyWrapper difficulty = new();

    /// <summary>Chooses the cost and the time limit of an action.</summary>
    /// <param name="actionComplexity">The value of the cost, as in <see cref="GenerateCost"/>.</param>
    /// <param name="actionDifficulty">The difficulty, which determines how scarce the time is.</param>
    public TimepressData GenerateTimepressData(int actionComplexity, Difficulty actionDifficulty)
    {
        var cost = GenerateCost(actionComplexity);
        return new(cost, GenerateDuration(cost, actionDifficulty));
    }

    /// <summary>Calculates the time limit of an action.</summary>
    public Duration GenerateDuration(ItemStack cost, Difficulty actionDifficulty)
    {
        var total = Limit(initialDuration.value + GetProductionSeconds(cost));
        var settings = DifficultyData.GetByName(difficulty.difficulties, actionDifficulty) ?? new();
        return settings.AddExtraDuration(Round(total, settings));
    }

    /// <summary>Returns the duration of an item's recipe, and the recipe itself. Zero and null if the item has no recipe.</summary>
    public static Duration GetItemProductionDuration(ItemData item, out RecipeData? recipe)
    {
        recipe = ItemsMap.Instance.GetRecipe(item.itemId);
        return recipe is null ? Duration.Zero : Recipes.InstanceReadonly.GetDuration(recipe, Timestamp.Null);
    }

    /// <summary>Returns the time in which the player can produce the whole cost. It can be too long for a <see cref="Duration"/>.</summary>
    long GetProductionSeconds(ItemStack cost)
    {
        var duration = GetItemProductionDuration(cost.item!, out var recipe);
        // Several animals work at the same time. All other items are produced one after another.
        int atOnce = recipe?.owner is AnimalsRecipesData ? Math.Max(animalItemTimeDivider, 1) : 1;
        int rounds = (int)Math.Ceiling((double)cost.amount / atOnce);
        return (long)rounds * duration.value;
    }

    /// <summary>Rounds a time limit to a multiple of <see cref="durationMultiple"/>, up or down depending on the difficulty.</summary>
    Duration Round(Duration total, DifficultyData settings) => durationMultiple > Duration.Zero
        ? Limit((long)durationMultiple.value * settings.RoundValue(total / durationMultiple))
        : total;

    static Duration Limit(long seconds) => new((int)Math.Clamp(seconds, 0, Longest.value));
}
