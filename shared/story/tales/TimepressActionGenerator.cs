using Corvane.Modules;

namespace Corvane;

/// <summary>Draws what a timed action asks for, and works out how long that takes.</summary>
/// <remarks>Client and server must draw the same numbers: one draw for each cost, whatever there is to choose from.</remarks>
public class TimepressActionGenerator
{
    /// <summary>Nothing in a profile waits longer.</summary>
    static readonly Duration Longest = Duration.Days(60);

    public enum Difficulty : byte
    {
        VeryLow = 0,
        Low = 1,
        Default = 2,
        High = 3,
    }

    /// <summary>Goods are those of so many levels below the player's.</summary>
    public int maxLevelDiff = 2;

    public int defaultItemWeight = 1;

    /// <summary>Goods that the player never had come so much more often.</summary>
    public int absentItemWeightScaler = 2;

    /// <summary>On top of the time that the goods take.</summary>
    public Duration initialDuration = Duration.Minutes(30);

    /// <summary>The time is a multiple of it; any will do for none.</summary>
    public Duration durationMultiple = Duration.Minutes(30);

    /// <summary>So many animals work at once.</summary>
    public int animalItemTimeDivider = 6;

    public DifficultyWrapper difficulty = new();

    public int AbsentItemWeight => defaultItemWeight * absentItemWeightScaler;

    int TargetLevel => Inventory.InstanceReadonly.level - maxLevelDiff;

    public TimepressData GenerateTimepressData(int actionComplexity, Difficulty actionDifficulty)
    {
        var cost = GenerateCost(actionComplexity);
        return new(cost, GenerateDuration(cost, actionDifficulty));
    }

    public ItemStack GenerateCost(int actionComplexity)
    {
        var known = Inventory.InstanceReadonly.items;
        List<ItemWeight> candidates = [.. GetCandidates().Select(item => new ItemWeight { item = item, weight = known.ContainsKey(item) ? defaultItemWeight : AbsentItemWeight })];
        int total = 0;
        var chosen = ExcludeUsed(candidates).SelectItem(ref total)!;
        return ItemStack.Item(chosen, IntMath.Truncate(MathF.Ceiling(actionComplexity / (chosen.complexity > 0 ? chosen.complexity : 1))));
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

    /// <summary>Of one piece.</summary>
    public static Duration GetItemProductionDuration(ItemData item, out RecipeData? recipe)
    {
        recipe = ItemsMap.Instance.GetRecipe(item.itemId);
        return recipe is null ? Duration.Zero : Recipes.InstanceReadonly.GetDuration(recipe, Timestamp.Null);
    }

    /// <summary>Whoever is too new for goods of an earlier level gets those of today, or whatever grows.</summary>
    ItemData[] GetCandidates()
    {
        var today = ItemsMap.Instance.GetProducibleItems(Inventory.InstanceReadonly.level);
        ItemData[][] choices = [Goods(ItemsMap.Instance.GetProducibleItems(TargetLevel)), Goods(today), today];
        return choices.First(choice => choice.Length > 0);

        static ItemData[] Goods(ItemData[] items) => Array.FindAll(items, item => item.category == ItemData.Category.Goods);
    }

    /// <summary>Leaves out what other timed actions ask for already, or at least what most of them do.</summary>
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

    /// <summary>How generous the clock is.</summary>
    public class DifficultyData
    {
        public Difficulty difficulty = Difficulty.Default;
        public Duration minDuration = Duration.Minutes(30);
        public Duration extraDuration;
        public bool roundToFloor = true;

        /// <summary>Otherwise it is taken off.</summary>
        public bool addExtraDuration = true;

        public static DifficultyData? GetByName(DifficultyData[] entries, Difficulty difficulty) => Array.Find(entries, entry => entry.difficulty == difficulty);

        public int RoundValue(float value) => IntMath.Truncate(roundToFloor ? MathF.Floor(value) : MathF.Ceiling(value));

        public Duration AddExtraDuration(Duration duration) =>
            Duration.Max(minDuration, addExtraDuration ? duration + extraDuration : duration - extraDuration);
    }

    public sealed record TimepressData(ItemStack actionCost, Duration actionDuration);

    sealed class ItemWeight : WeightedItem<ItemData>;
}
