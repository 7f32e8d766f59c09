using Corvane.Modules;

namespace Corvane;

/// <summary>Chooses the cost of a timed action at random, and calculates its time limit.</summary>
/// <remarks>
/// The public fields are settings, which the content sets for each tale. Client and server must get the same results. So choosing a cost always uses
/// exactly one random number, whatever items there are.
/// </remarks>
public partial class TimepressActionGenerator
{
    /// <summary>The maximum time limit, not including <see cref="DifficultyData.extraDuration"/>.</summary>
    static readonly Duration Longest = Duration.Days(60);

    /// <summary>Timed actions cost goods that the player could already produce this many levels ago, if there are any.</summary>
    public int maxLevelDiff = 2;

    /// <summary>The weight of an item in the random choice if the player has had it before.</summary>
    public int defaultItemWeight = 1;

    /// <summary>How many times more likely an item is chosen if the player has never had it.</summary>
    public int absentItemWeightScaler = 2;

    /// <summary>The fixed part of the time limit. The production time of the items is added to it.</summary>
    public Duration initialDuration = Duration.Minutes(30);

    /// <summary>The unit to which the time limit is rounded, or zero for no rounding.</summary>
    public Duration durationMultiple = Duration.Minutes(30);

    /// <summary>The number of animals that are assumed to produce an item at the same time.</summary>
    public int animalItemTimeDivider = 6;

    /// <summary>For each difficulty, how the time limit is rounded and extended or shortened.</summary>
    public DifficultyWrapper difficulty = new();

    public int AbsentItemWeight => defaultItemWeight * absentItemWeightScaler;

    /// <summary>The player level whose goods timed actions cost. Can be below 1, where no goods exist.</summary>
    int TargetLevel => Inventory.InstanceReadonly.level - maxLevelDiff;

    /// <summary>Chooses the cost and the time limit of an action.</summary>
    /// <param name="actionComplexity">The value of the cost. An item's amount is this number, divided by the item's own complexity.</param>
    /// <param name="actionDifficulty">The difficulty, which determines how scarce the time is.</param>
    public TimepressData GenerateTimepressData(int actionComplexity, Difficulty actionDifficulty)
    {
        var cost = GenerateCost(actionComplexity);
        return new(cost, GenerateDuration(cost, actionDifficulty));
    }

    /// <summary>Chooses an item at random, and calculates the amount of it that an action costs.</summary>
    /// <param name="actionComplexity">The value of the cost.</param>
    public ItemStack GenerateCost(int actionComplexity)
    {
        var known = Inventory.InstanceReadonly.items;
        List<ItemWeight> candidates = [.. GetCandidates()
            .Select(item => new ItemWeight { item = item, weight = known.ContainsKey(item) ? defaultItemWeight : AbsentItemWeight })];
        var chosen = ExcludeUsed(candidates).SelectItem()!; // Uses one random number.
        float itemComplexity = chosen.complexity > 0 ? chosen.complexity : 1;
        // A single division and rounding up give the same result on every computer.
        int amount = IntMath.Truncate(MathF.Ceiling(actionComplexity / itemComplexity));
        return ItemStack.Item(chosen, amount);
    }

    /// <summary>Calculates the time limit of an action: a fixed part, and the time in which the player can produce the cost.</summary>
    public Duration GenerateDuration(ItemStack cost, Difficulty actionDifficulty)
    {
        var production = GetItemProductionDuration(cost.item!, out var recipe);
        // Several animals work at the same time. All other items are produced one after another.
        int atOnce = recipe?.owner is AnimalsRecipesData ? Math.Max(animalItemTimeDivider, 1) : 1;
        int rounds = (int)Math.Ceiling((double)cost.amount / atOnce);
        var total = Limit(initialDuration.value + (long)rounds * production.value);
        var settings = DifficultyData.GetByName(difficulty.difficulties, actionDifficulty) ?? new();
        return settings.AddExtraDuration(Round(total, settings));
    }

    /// <summary>Returns the duration of the item's recipe, or zero if the item has no recipe.</summary>
    public static Duration GetItemProductionDuration(ItemData item, out RecipeData? recipe)
    {
        recipe = ItemsMap.Instance.GetRecipe(item.itemId);
        return recipe is null ? Duration.Zero : Recipes.InstanceReadonly.GetDuration(recipe, Timestamp.Null);
    }

    /// <summary>Returns the items that an action can cost.</summary>
    /// <remarks>
    /// These are the goods that the player could already produce <see cref="maxLevelDiff"/> levels ago. If there were none, returns all goods that the
    /// player can produce now. If the player can't produce any goods yet, returns all other items that the player can produce. The content must contain
    /// at least one of them.
    /// </remarks>
    ItemData[] GetCandidates()
    {
        var producibleNow = ItemsMap.Instance.GetProducibleItems(Inventory.InstanceReadonly.level);
        ItemData[][] choices = [Goods(ItemsMap.Instance.GetProducibleItems(TargetLevel)), Goods(producibleNow), producibleNow];
        return choices.First(choice => choice.Length > 0);

        static ItemData[] Goods(ItemData[] items) => Array.FindAll(items, item => item.category == ItemData.Category.Goods);
    }

    /// <summary>Removes the items that other timed actions cost, so that the costs differ. If all are in use, removes only the most used ones.</summary>
    static List<ItemWeight> ExcludeUsed(List<ItemWeight> candidates)
    {
        var uses = Tales.InstanceReadonly.ActiveTimepressActions.SelectMany(action => action.cost ?? []).CountBy(stack => stack.itemId).ToDictionary();
        var unused = candidates.FindAll(candidate => !uses.ContainsKey(candidate.item.itemId));
        if (unused.Count > 0)
            return unused;
        // Every candidate is in use, so each of them has an entry.
        int most = uses.Values.Max();
        var lessUsed = candidates.FindAll(candidate => uses[candidate.item.itemId] < most);
        return lessUsed.Count > 0 ? lessUsed : candidates;
    }

    /// <summary>Rounds a time limit to a multiple of <see cref="durationMultiple"/>, up or down depending on the difficulty.</summary>
    Duration Round(Duration total, DifficultyData settings) => durationMultiple > Duration.Zero
        ? Limit((long)durationMultiple.value * settings.RoundValue(total / durationMultiple))
        : total;

    static Duration Limit(long seconds) => new((int)Math.Clamp(seconds, 0, Longest.value));

    public sealed record TimepressData(ItemStack actionCost, Duration actionDuration);

    sealed class ItemWeight : WeightedItem<ItemData>;
}
