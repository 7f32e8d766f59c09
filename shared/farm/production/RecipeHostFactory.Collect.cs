using Corvane.Modules;

namespace Corvane;

// Takes products out of a factory. The request that collects them gives the player their rewards.
public sealed partial class RecipeHostFactory
{
    /// <summary>Removes a product from the shelf. If the slot contains the running recipe, the player first pays diamonds to finish it.</summary>
    /// <param name="slot">The index of the product in <see cref="queue"/>.</param>
    /// <param name="cash">The price in diamonds that the player was shown, or 0 to collect only a finished product.</param>
    /// <returns>False if the recipe no longer exists, so that it has no rewards.</returns>
    public override bool PrepareCollect(int slot, int cash)
    {
        CollapseAndApply();
        if (slot < 0 || slot > ready || !IsTaken(queue.At(slot)))
            Fail(RECIPE_NOT_READY);
        var recipe = RecipeFromSlot(slot);
        bool isRunning = slot == ready;
        if (isRunning)
            FinishRunning(cash);
        bool wasShelfFull = ready == GetUpgradedStorageCount();
        if (wasShelfFull)
            StartNow(); // Production had stopped. It continues now.
        if (recipe != null)
            TrackShelfToBarn(recipe);
        RemoveFromShelf(slot);
        return recipe != null;
    }

    /// <summary>Finishes the running recipe for diamonds, and starts the next one.</summary>
    /// <remarks>It costs nothing if the product is done and only waits for room on the shelf.</remarks>
    void FinishRunning(int cash)
    {
        var info = new TransactionInfo(TransactionSource.RecipeSpeedup, id, queue[ready]!.fileId);
        if (!SharedUtils.TrySpeedup(FinishOf(ready, start), cash, info))
            Fail("Not enough cash to speed up");
        ready++;
        StartNow();
    }

    /// <summary>Removes a product from the shelf. Everything behind it moves up by one slot.</summary>
    void RemoveFromShelf(int slot)
    {
        ready--;
        queue.AsSpan(slot + 1).CopyTo(queue.AsSpan(slot));
        queue[^1] = null;
        Collapse(); // Otherwise, Ready would still count the product.
    }

    static void TrackShelfToBarn(RecipeData recipe)
    {
        var info = new TransactionInfo(TransactionSource.ShelfToBarn, recipe);
        foreach (var stack in recipe.rewards)
            if (stack.stackType == StackType.Item)
                AnalyticsEvent.Transaction(stack, info, Inventory.InstanceReadonly.Count(stack), TransactionType.BarnIncome).ServerTrack();
    }
}
