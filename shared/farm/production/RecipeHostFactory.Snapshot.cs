namespace Corvane;

// A copy of the factory's state for its panel, which shows the shelf and the queue separately.
public sealed partial class RecipeHostFactory
{
    /// <summary>Returns the products on the shelf and the recipes in the queue at this moment. Later changes don't affect the result.</summary>
    public RecipesHostFactorySnapState SnapState()
    {
        int finished = CountReady();
        var shelf = new IdRecipeData?[GetUpgradedStorageCount()];
        for (int i = 0; i < shelf.Length && i < finished; i++)
            shelf[i] = Snap(i);
        var waiting = new IdRecipeData?[slotCount];
        for (int i = 0; i < waiting.Length; i++)
            waiting[i] = Snap(finished + i);
        return new(shelf, waiting, canUpgrade: slotCount < MaxSlotCount);
    }

    IdRecipeData? Snap(int index) => queue.At(index) is { } entry ? new(entry.id, RecipeFromSlot(index)) : null;
}
