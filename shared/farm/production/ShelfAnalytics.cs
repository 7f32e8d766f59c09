using Corvane.Modules;

namespace Corvane;

/// <summary>Tells analytics which products players take from the shelves of their factories.</summary>
static class ShelfAnalytics
{
    /// <summary>Reports the products of a recipe, each with its number in the barn. Call this before the player receives them.</summary>
    public static void TrackCollected(RecipeData recipe)
    {
        var info = new TransactionInfo(TransactionSource.ShelfToBarn, recipe);
        foreach (var stack in recipe.rewards)
            if (stack.stackType == StackType.Item)
                AnalyticsEvent.Transaction(stack, info, Inventory.InstanceReadonly.Count(stack), TransactionType.BarnIncome).ServerTrack();
    }
}
