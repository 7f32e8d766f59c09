namespace Corvane;

/// <summary>Calculates the experience for items, including the experience for everything from which they are made.</summary>
/// <remarks>Ingredients without a recipe, such as feed, count as 0.</remarks>
/// <param name="recipes">The recipe of each item that can be produced.</param>
sealed class FullExpCosts(IReadOnlyDictionary<ItemId, RecipeData> recipes)
{
    /// <summary>The results so far, which other items need for their ingredients.</summary>
    readonly Dictionary<ItemId, int> _known = [];

    /// <summary>Returns the experience for one unit of an item that has a recipe.</summary>
    public int Get(ItemData item)
    {
        if (_known.TryGetValue(item.itemId, out int known))
            return known;
        // An item can be its own ingredient. That ingredient then counts as 0, so that the calculation ends.
        _known[item.itemId] = 0;

        int sum = item.expCount;
        foreach (var ingredient in recipes[item.itemId].cost)
        {
            bool hasRecipe = ingredient.stackType == StackType.Item && recipes.ContainsKey(ingredient.itemId);
            if (hasRecipe)
                sum += Get(ingredient.item!) * ingredient.amount;
        }
        _known[item.itemId] = sum;
        return sum;
    }
}
