using System.Globalization;
using Corvane.Modules;

namespace Corvane;

/// <summary>Production steps that several kinds of buildings share.</summary>
/// <remarks>
/// <para>Slots and payments have separate methods, because one payment can be for many slots. For example, if the player sows ten fields at once,
/// <see cref="GenericStartRecipe"/> is called for each field, and then <see cref="StartRecipe"/> once to take the cost of all ten. To collect the crops,
/// <see cref="GenericCollectRecipe"/> empties each field, and then <see cref="GiveRecipeAwards"/> gives all rewards.</para>
/// <para>The parts of a slot are separate parameters, because profiles store them differently: a pen has an array of slots, but a field or tree has only
/// one, whose recipe and start are members of its <see cref="RecipeHostSingle"/>.</para>
/// </remarks>
public static class RecipesUtils
{
    /// <summary>Starts a recipe in a free slot. Call <see cref="StartRecipe"/> to take its cost.</summary>
    /// <param name="recipe">The recipe.</param>
    /// <param name="slot">The recipe in the slot, so far <see cref="FileId.None"/>.</param>
    /// <param name="start">The time at which the recipe in the slot started.</param>
    public static void GenericStartRecipe(RecipeData recipe, ref FileId slot, ref Timestamp start)
    {
        if (slot != FileId.None)
            RequestBase.Fail("Recipe already started");
        CheckRecipe(recipe);
        slot = recipe.fileId;
        start = Timestamp.Now;
    }

    /// <summary>Fails the request if the player's level is too low for the recipe.</summary>
    public static void CheckRecipe(RecipeData recipe)
    {
        int level = Inventory.InstanceReadonly.level;
        if (recipe.level > level)
            RequestBase.Fail($"Level too low: Recipe {recipe.owner!.assetName}[{(int)recipe.fileId}] level {recipe.level} > {level}");
    }

    /// <summary>Takes the cost of starting a recipe the given number of times. Despite its name, doesn't start it.</summary>
    public static void StartRecipe(RecipeData recipe, int count) =>
        Inventory.Instance.Spend(recipe.cost.Multiply(count),
            new TransactionInfo(TransactionSource.RecipeStart, recipe, count.ToString(CultureInfo.InvariantCulture)));

    /// <summary>Removes a recipe from its slot. If it isn't finished, the player pays diamonds to finish it.</summary>
    /// <param name="container">The building's recipes.</param>
    /// <param name="slot">The recipe in the slot.</param>
    /// <param name="start">The time at which the recipe started. Null afterwards, so that a recipe that stays in its slot counts as finished.</param>
    /// <param name="finish">The time at which the recipe ends.</param>
    /// <param name="cash">The price in diamonds that the player was shown.</param>
    /// <param name="speedupOnly">Whether a recipe that the player paid to finish stays in its slot, to be collected later.</param>
    /// <returns>Whether the caller must give the player the rewards of the recipe.</returns>
    public static bool GenericCollectRecipe(BuildingRecipesData container, ref FileId slot, ref Timestamp start,
        Timestamp finish, int cash, bool speedupOnly)
    {
        if (slot == FileId.None)
            RequestBase.Fail("No active recipe");

        // A recipe that was removed from the game has no rewards. Its slot is only emptied.
        bool known = container[slot] != null;
        bool mustPay = known && !finish.Passed;
        if (mustPay)
            PayToFinish(container, slot, finish, cash);
        start = Timestamp.Null;
        bool staysInSlot = mustPay && speedupOnly;
        if (staysInSlot)
            return false;
        slot = FileId.None;
        return known;
    }

    /// <summary>Finishes or shortens the running recipe of a field or tree by moving its start back. The player collects the product later.</summary>
    /// <param name="container">The building's recipes.</param>
    /// <param name="slot">The running recipe.</param>
    /// <param name="start">The time at which the recipe started.</param>
    /// <param name="duration">The duration of the recipe.</param>
    /// <param name="cash">
    /// The price in diamonds that the player was shown for finishing the recipe. If negative, the player pays <see cref="FarmRecipesData.speedupCost"/>
    /// to shorten it by <see cref="FarmRecipesData.speedupDuration"/>.
    /// </param>
    public static void GenericSpeedupRecipe(BuildingRecipesData container, FileId slot, ref Timestamp start, Duration duration, int cash)
    {
        if (slot == FileId.None || container[slot] == null)
            RequestBase.Fail("No recipe");
        var finish = start + duration;
        if (finish.Passed)
            RequestBase.Fail("Finish time already passed");

        bool isFinishing = cash >= 0;
        if (isFinishing)
        {
            PayToFinish(container, slot, finish, cash);
            start -= duration; // The recipe now ends at its previous start, which has passed.
        }
        else
            start -= PayToShorten(container, slot);
    }

    /// <summary>Gives a running recipe the duration that it would have if it started now. Called after a change of perks.</summary>
    /// <remarks>
    /// Does nothing if the remaining time is already shorter than that. An example: the duration falls from 60 to 40 minutes. A recipe that started
    /// 10 minutes ago then needs 30 more minutes instead of 50. One that started 25 minutes ago still needs 35.
    /// </remarks>
    /// <returns>Whether the duration has changed.</returns>
    public static bool GenericUpdateDuration(RecipeData recipe, Timestamp finish, ref Duration duration)
    {
        var current = Recipes.InstanceReadonly.GetDuration(recipe, Timestamp.Null);
        if (finish.TimeLeft <= current)
            return false;
        duration = current;
        return true;
    }

    /// <summary>Gives the player the rewards of collected recipes, and experience for each product.</summary>
    /// <param name="recipes">The recipes. Those that were collected several times are listed several times.</param>
    /// <param name="checkStorage">Whether to fail the request if the barn has too little room.</param>
    public static void GiveRecipeAwards(IReadOnlyCollection<RecipeData> recipes, bool checkStorage)
    {
        foreach (var same in recipes.GroupBy(recipe => recipe))
        {
            var recipe = same.Key;
            int count = same.Count();
            var info = new TransactionInfo(TransactionSource.RecipeComplete, recipe);
            Inventory.Instance.Award(recipe.rewards.Multiply(count), checkStorage, info);
            // Each recipe gives experience once for each kind of product, whatever the amount.
            int experience = recipe.rewards.Where(stack => stack.stackType == StackType.Item).Sum(stack => stack.item?.expCount ?? 0);
            // Only products need room in the barn.
            Inventory.Instance.Award(ItemStack.Experience(experience * count), checkStorage: false, info);
        }
    }

    /// <summary>Takes the diamonds for finishing a recipe now.</summary>
    internal static void PayToFinish(BuildingRecipesData container, FileId recipe, Timestamp finish, int cash)
    {
        var info = new TransactionInfo(TransactionSource.RecipeSpeedup, container.itemId, recipe);
        if (!SharedUtils.TrySpeedup(finish, cash, info))
            RequestBase.Fail("Not enough cash to speed up");
    }

    /// <summary>Takes the price for shortening a recipe. Possible only on fields.</summary>
    /// <returns>The time by which the recipe gets shorter.</returns>
    static Duration PayToShorten(BuildingRecipesData container, FileId recipe)
    {
        var farm = container as FarmRecipesData;
        if (farm == null)
            RequestBase.Fail("Not a farm");
        Inventory.Instance.Spend(farm.speedupCost, new TransactionInfo(TransactionSource.RecipeSpeedup, container.itemId, recipe));
        return farm.speedupDuration;
    }
}
