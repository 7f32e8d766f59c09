namespace Corvane;

// Takes products out of a factory. The request that collects them gives the player their rewards.
// The queue begins with the products on the shelf, whose number is "ready". So queue[ready] is the running recipe, and those that wait for it follow.
public sealed partial class RecipeHostFactory
{
    /// <summary>Takes a product from the shelf. If the slot contains the running recipe, the player first pays diamonds to finish it.</summary>
    /// <param name="slot">The index in <see cref="queue"/>.</param>
    /// <param name="cash">The price in diamonds that the player was shown. 0 is enough for a finished product, or if a tutorial makes speed-ups free.</param>
    /// <returns>False if the recipe no longer exists, so that it has no rewards.</returns>
    /// <exception cref="AssertionException">The slot is free, its recipe is still waiting, or the price is too low.</exception>
    public override bool PrepareCollect(int slot, int cash)
    {
        // Stores what the factory has produced since the last request.
        CollapseAndApply();
        bool isFree = !HasRecipe(queue.At(slot));
        bool isWaiting = slot > ready;
        if (isFree || isWaiting)
            Fail(RECIPE_NOT_READY);

        var recipe = RecipeFromSlot(slot);
        bool isRunning = slot == ready;
        bool isShelfFull = ready == GetUpgradedStorageCount();
        if (isRunning)
            FinishRunningRecipe(cash);
        else if (isShelfFull)
            StartNow(); // The full shelf had stopped production. Now that there is room again, the running recipe starts from the beginning.
        if (recipe != null)
            ShelfAnalytics.TrackCollected(recipe);
        TakeFromShelf(slot);
        return recipe != null;
    }

    /// <summary>Lets the player pay to finish the running recipe, and starts the next one. The product goes onto the shelf, even if that is full.</summary>
    void FinishRunningRecipe(int cash)
    {
        // Costs nothing if the recipe's time is already up, or if the recipe no longer exists.
        RecipesUtils.PayToFinish(data, queue[ready]!.fileId, FinishOf(ready, start), cash);
        ready++;
        StartNow();
    }

    /// <summary>Removes a product from the shelf. Everything behind it in the queue moves up by one slot.</summary>
    void TakeFromShelf(int slot)
    {
        ready--;
        queue.AsSpan(slot + 1).CopyTo(queue.AsSpan(slot));
        queue[^1] = null;
        // Updates the cached state of the factory, which still includes the product.
        Collapse();
    }
}
