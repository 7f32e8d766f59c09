using Corvane.Modules;

namespace Corvane;

/// <summary>The production of a building that runs one recipe at a time.</summary>
public class RecipeHostSingle : RecipeHost
{
    /// <summary>The running or finished recipe, or <see cref="FileId.None"/> if the building is empty.</summary>
    internal FileId recipe;

    /// <summary>The time at which the recipe started. Speed-ups set it to an earlier time.</summary>
    internal Timestamp start;

    /// <summary>The duration of the recipe, set when the recipe starts. Only perks can shorten it afterwards.</summary>
    internal Duration duration;

    public FileId Recipe => recipe;

    public Timestamp Start => start;

    public Duration Duration => duration;

    public override bool CanStart => IsEmpty;

    public override bool IsEmpty => recipe == FileId.None;

    public override bool Finished => !IsEmpty && FinishTime.Passed;

    public override Timestamp FinishTime => IsEmpty ? Timestamp.Null : start + duration;

    public override IEnumerable<ItemStack> AllReadyItems => Finished ? AllPendingItems : [];

    public override IEnumerable<ItemStack> AllPendingItems => RecipeFromSlot(0)?.rewards ?? [];

    internal override void CorrectStartTimes(Func<Timestamp, Timestamp> correct) => start = correct(start);

    public override void AddRecipe(FileId recipeId, int slot)
    {
        var started = data[recipeId]!;
        duration = Recipes.InstanceReadonly.GetDuration(started, Timestamp.Null);
        RecipesUtils.GenericStartRecipe(started, ref recipe, ref start);
    }

    public override bool PrepareCollect(int slot, int cash)
    {
        bool rewarded = RecipesUtils.GenericCollectRecipe(data, ref recipe, ref start, FinishTime, cash, speedupOnly: false);
        duration = Duration.Zero;
        return rewarded;
    }

    public override void Speedup(int cash) => RecipesUtils.GenericSpeedupRecipe(data, recipe, ref start, duration, cash);

    public override RecipeData? RecipeFromSlot(int slot) => IsEmpty ? null : data[recipe];

    public override bool IsFinishSlot(int slot) => Finished;

    public override void UpgradeQueue() => Fail(QUEUE_SIZE_LIMIT);
}
