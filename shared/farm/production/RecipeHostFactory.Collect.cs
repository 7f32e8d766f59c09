namespace Corvane;

// Takes products out of a factory. The request that collects them gives the player their rewards.
// The queue begins with the products on the shelf, whose number is "ready". The running recipe follows, and then those that wait for it.
public sealed partial class RecipeHostFactory
{
    /// <summary>Takes a product from the shelf. If the slot contains the running recipe, the player first pays diamonds to finish it.</summary>
    /// <param name="slot">The index of the product in <see cref="queue"/>.</param>
    /// <param name="cash">The price in diamonds that the player was shown, or 0 to collect only a finished product.</param>
    /// <returns>False if the recipe no longer exists, so that it has no rewards.</returns>
    public override bool PrepareCollect(int slot, int cash)
    {
        CollapseAndApply();
        bool canCollect = slot >= 0 && slot <= ready && IsTaken(queue.At(slot));
        if (!canCollect)
            Fail(RECIPE_NOT_READY);
        var recipe = RecipeFromSlot(slot);
        bool isRunning = slot == ready;
        bool wasShelfFull = ready == GetUpgradedStorageCount();
        // Costs nothing if the product is done and only waits for room on the shelf.
        if (isRunning)
            RecipesUtils.PayToFinish(data, queue[slot]!.fileId, FinishOf(slot, start), cash);
        // The next recipe starts now: the previous one is done, or the full shelf had stopped production.
        if (isRunning || wasShelfFull)
            StartNow();
        if (recipe != null)
            ShelfAnalytics.TrackCollected(recipe);
        RemoveEntry(slot);
        return recipe != null;
    }

    /// <summary>Removes a product or a recipe from the queue. Everything behind it moves up by one slot.</summary>
    void RemoveEntry(int slot)
    {
        bool isOnShelf = slot < ready;
        if (isOnShelf)
            ready--;
        queue.AsSpan(slot + 1).CopyTo(queue.AsSpan(slot));
        queue[^1] = null;
        // Updates the cached state of the factory, which still includes the entry.
        Collapse();
    }
}
