using System.Globalization;
using Corvane.Modules;

namespace Corvane;

/// <summary>The steps of production that are the same for all kinds of buildings.</summary>
public static class RecipesUtils
{
    public static void GenericStartRecipe(RecipeData recipe, ref FileId slot, ref Timestamp start)
    {
        if (slot != FileId.None)
            RequestBase.Fail("Recipe already started");
        CheckRecipe(recipe);
        slot = recipe.fileId;
        start = Timestamp.Now;
    }

    public static void CheckRecipe(RecipeData recipe)
    {
        int level = Inventory.InstanceReadonly.level;
        if (recipe.level > level)
            RequestBase.Fail($"Level too low: Recipe {recipe.owner!.assetName}[{(int)recipe.fileId}] level {recipe.level} > {level}");
    }

    /// <summary>Takes the cost of a number of recipes at once.</summary>
    public static void StartRecipe(RecipeData recipe, int count) =>
        Inventory.Instance.Spend(recipe.cost.Multiply(count),
            new TransactionInfo(TransactionSource.RecipeStart, recipe, count.ToString(CultureInfo.InvariantCulture)));

    /// <summary>Empties a slot, finishing its recipe for cash first when it isn't ready.</summary>
    /// <param name="container">The building's recipes.</param>
    /// <param name="slot">The recipe in the slot.</param>
    /// <param name="start">When it started. Null afterwards, so a recipe that stays counts as finished.</param>
    /// <param name="finish">When it ends.</param>
    /// <param name="cash">What the player offers.</param>
    /// <param name="speedupOnly">A recipe that had to be finished for cash stays, to be collected later.</param>
    /// <returns>Whether the rewards are to be given.</returns>
    public static bool GenericCollectRecipe(BuildingRecipesData container, ref FileId slot, ref Timestamp start,
        Timestamp finish, int cash, bool speedupOnly)
    {
        if (slot == FileId.None)
            RequestBase.Fail("No active recipe");

        bool known = container[slot] != null;
        if (known && !finish.Passed)
        {
            Pay(container, slot, finish, cash);
            if (speedupOnly)
            {
                start = Timestamp.Null;
                return false;
            }
        }
        slot = FileId.None;
        start = Timestamp.Null;
        return known;
    }

    /// <summary>Finishes a running recipe by moving its start back.</summary>
    /// <param name="container">The building's recipes.</param>
    /// <param name="slot">The running recipe.</param>
    /// <param name="start">When it started.</param>
    /// <param name="duration">How long it takes.</param>
    /// <param name="cash">What the player offers; a negative number pays a field's own price, which takes off some time.</param>
    public static void GenericSpeedupRecipe(BuildingRecipesData container, FileId slot, ref Timestamp start, Duration duration, int cash)
    {
        if (slot == FileId.None || container[slot] == null)
            RequestBase.Fail("No recipe");
        var finish = start + duration;
        if (finish.Passed)
            RequestBase.Fail("Finish time already passed");

        if (cash >= 0)
        {
            Pay(container, slot, finish, cash);
            start -= duration;
            return;
        }
        var farm = container as FarmRecipesData;
        if (farm == null)
            RequestBase.Fail("Not a farm");
        Inventory.Instance.Spend(farm.speedupCost, new TransactionInfo(TransactionSource.RecipeSpeedup, container.itemId, slot));
        start -= farm.speedupDuration;
    }

    /// <summary>Shortens a running duration to what a start now would get.</summary>
    /// <returns>Whether it changed.</returns>
    public static bool GenericUpdateDuration(RecipeData recipe, Timestamp finish, ref Duration duration)
    {
        var current = Recipes.InstanceReadonly.GetDuration(recipe, Timestamp.Null);
        if (finish.TimeLeft <= current)
            return false;
        duration = current;
        return true;
    }

    /// <summary>Gives the rewards of collected recipes, and the experience that their goods are worth.</summary>
    public static void GiveRecipeAwards(IReadOnlyCollection<RecipeData> recipes, bool checkStorage)
    {
        foreach (var same in recipes.GroupBy(recipe => recipe))
        {
            var recipe = same.Key;
            int count = same.Count();
            var info = new TransactionInfo(TransactionSource.RecipeComplete, recipe);
            Inventory.Instance.Award(recipe.rewards.Multiply(count), checkStorage, info);
            // Once for each kind of good, whatever its amount.
            int experience = recipe.rewards.Where(stack => stack.stackType == StackType.Item).Sum(stack => stack.item?.expCount ?? 0);
            Inventory.Instance.Award(ItemStack.Experience(experience * count), checkStorage: false, info);
        }
    }

    static void Pay(BuildingRecipesData container, FileId recipe, Timestamp finish, int cash)
    {
        var info = new TransactionInfo(TransactionSource.RecipeSpeedup, container.itemId, recipe);
        if (!SharedUtils.TrySpeedup(finish, cash, info))
            RequestBase.Fail("Not enough cash to speed up");
    }
}
