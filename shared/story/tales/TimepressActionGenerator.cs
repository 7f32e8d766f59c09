using Corvane.Modules;

namespace Corvane;

/// <summary>Chooses the cost of a timed action at random, and calculates its time limit.</summary>
/// <remarks>Client and server must use the same random numbers, so choosing a cost always uses exactly one, whatever items there are.</remarks>
public class TimepressActionGenerator
{
    /// <summary>The maximum time limit, not including <see cref="DifficultyData.extraDuration"/>.</summary>
    static readonly Duration Longest = Duration.Days(60);

    public enum Difficulty : byte
    {
        VeryLow = 0,
        Low = 1,
        Default = 2,
        High = 3,
    }

    /// <summary>Timed actions cost goods that the player could already produce this many levels ago, if there are any.</summary>
    public int maxLevelDiff = 2;

    public int defaultItemWeight = 1;

    /// <summary>How many times more likely an item is chosen if the player has never had it.</summary>
    public int absentItemWeightScaler = 2;

    /// <summary>The fixed part of the time limit. The production time of the items is added to it.</summary>
    public Duration initialDuration = Duration.Minutes(30);

    /// <summary>The unit to which the time limit is rounded, or zero for no rounding.</summary>
    public Duration durationMultiple = Duration.Minutes(30);

    /// <summary>The number of animals that are assumed to produce an item at the same time.</summary>
    public int animalItemTimeDivider = 6;

    public DifficultyWrapper difficulty = new();

    public int AbsentItemWeight => defaultItemWeight * absentItemWeightScaler;

    int TargetLevel => Inventory.InstanceReadonly.level - maxLevelDiff;

    /// <summary>Chooses the cost and the time limit of an action.</summary>
    /// <param name="actionComplexity">The value of the cost. An item's amount is this number, divided by the item's own complexity.</param>
    /// <param name="actionDifficulty">The difficulty, which determines how scarce the time is.</param>
    public TimepressData GenerateTimepressData(int actionComplexity, Difficulty actionDifficulty)
    {
        var cost = GenerateCost(actionComplexity);
        return new(cost, GenerateDuration(cost, actionDifficulty));
    }

    public ItemStack GenerateCost(int actionComplexity)
    {
        var known = Inventory.InstanceReadonly.items;
        List<ItemWeight> candidates = [.. GetCandidates()
            .Select(item => new ItemWeight { item = item, weight = known.ContainsKey(item) ? defaultItemWeight : AbsentItemWeight })];
        var chosen = ExcludeUsed(candidates).SelectItem()!; // Uses one random number.
        float itemComplexity = chosen.complexity > 0 ? chosen.complexity : 1;
        return ItemStack.Item(chosen, IntMath.Truncate(MathF.Ceiling(actionComplexity / itemComplexity)));
    }

    public Duration GenerateDuration(ItemStack cost, Difficulty actionDifficulty)
    {
        var production = GetItemProductionDuration(cost.item!, out var recipe);
        int atOnce = recipe?.owner is AnimalsRecipesData ? Math.Max(animalItemTimeDivider, 1) : 1;
        int rounds = (int)Math.Ceiling((double)cost.amount / atOnce);
        var total = Limit(initialDuration.value + (long)rounds * production.value);
        var settings = DifficultyData.GetByName(difficulty.difficulties, actionDifficulty) ?? new();
        if (durationMultiple > Duration.Zero)
            total = Limit((long)durationMultiple.value * settings.RoundValue(total / durationMultiple));
        return settings.AddExtraDuration(total);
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
    /// player can produce now. If the player can't produce any goods yet, returns all other items that the player can produce.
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
        int most = uses.Values.Max();
        var lessUsed = candidates.FindAll(candidate => uses[candidate.item.itemId] < most);
        return lessUsed.Count > 0 ? lessUsed : candidates;
    }

    static Duration Limit(long seconds) => new((int)Math.Clamp(seconds, 0, Longest.value));

    public class DifficultyWrapper
    {
        public DifficultyData[] difficulties = [];
    }

    /// <summary>The rules for the time limit at one difficulty.</summary>
    public class DifficultyData
    {
        public Difficulty difficulty = Difficulty.Default;

        /// <summary>The minimum time limit, including <see cref="extraDuration"/>.</summary>
        public Duration minDuration = Duration.Minutes(30);

        /// <summary>The difference to the usual time limit. Makes the action easier or harder, depending on <see cref="addExtraDuration"/>.</summary>
        public Duration extraDuration;

        /// <summary>Whether the time limit is rounded down to the next <see cref="durationMultiple"/>. Otherwise, it is rounded up.</summary>
        public bool roundToFloor = true;

        /// <summary>Whether <see cref="extraDuration"/> is added to the time limit. Otherwise, it is subtracted.</summary>
        public bool addExtraDuration = true;

        public static DifficultyData? GetByName(DifficultyData[] entries, Difficulty difficulty) =>
            Array.Find(entries, entry => entry.difficulty == difficulty);

        public int RoundValue(float value) => IntMath.Truncate(roundToFloor ? MathF.Floor(value) : MathF.Ceiling(value));

        public Duration AddExtraDuration(Duration duration) =>
            Duration.Max(minDuration, addExtraDuration ? duration + extraDuration : duration - extraDuration);
    }

    public sealed record TimepressData(ItemStack actionCost, Duration actionDuration);

    sealed class ItemWeight : WeightedItem<ItemData>;
}
