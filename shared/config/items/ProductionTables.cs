namespace Corvane;

/// <summary>Finds out which items the farm's buildings can make, and from which player level on. Used to create the item map.</summary>
sealed class ProductionTables
{
    readonly ProductionBuildingData[] _buildings;
    readonly RecipeData[] _recipes;
    readonly ItemData[] _products;

    public ProductionTables()
    {
        _buildings = [.. GameData.All<ProductionBuildingData>().Where(building => building.recipes is not null)];
        BuildingByRecipe = FindBuildings(_buildings);
        // Golden feed is only another way to make a product, so it isn't the product's recipe.
        _recipes = [.. BuildingByRecipe.Keys.Where(recipe => !recipe.IsGoldenFeed)];
        RecipeByItem = ItemSourceFinder.FindRecipes(_recipes);
        _products = [.. GameData.All<ItemData>().Where(item => RecipeByItem.ContainsKey(item.itemId))];
    }

    /// <summary>The building in which each recipe is made, including recipes with golden feed.</summary>
    public OrderedDictionary<RecipeData, ProductionBuildingData> BuildingByRecipe { get; }

    public OrderedDictionary<ItemId, RecipeData> RecipeByItem { get; }

    /// <summary>Returns the items that can be made at a player level.</summary>
    public ItemData[] GetProducts(int playerLevel) => [.. _products.Where(item => RecipeByItem[item.itemId].level <= playerLevel)];

    /// <summary>Returns the buildings that are available at a player level, each with the items that it can make at that level.</summary>
    public (ProductionBuildingData Building, ItemData[] Items)[] GetBuildings(int playerLevel)
    {
        var products = GetProducts(playerLevel).ToLookup(item => BuildingByRecipe[RecipeByItem[item.itemId]]);
        return [.. _buildings.Where(building => building.Level <= playerLevel).Select(building => (building, products[building].ToArray()))];
    }

    /// <summary>Returns the experience for each product, including the experience for everything from which it is made.</summary>
    public Dictionary<ItemId, int> GetFullExpCosts()
    {
        var costs = new FullExpCosts(RecipeByItem);
        return _products.ToDictionary(item => item.itemId, costs.Get);
    }

    /// <summary>Returns the recipes that need an item, by the item. A recipe is listed once for each of its products.</summary>
    public ILookup<ItemId, RecipeData> FindUses()
    {
        var uses = from recipe in _recipes
                   from product in recipe.rewards.Where(ItemSourceFinder.IsItem)
                   from cost in recipe.cost.Where(ItemSourceFinder.IsItem)
                   select (Item: cost.itemId, Recipe: recipe);
        return uses.ToLookup(use => use.Item, use => use.Recipe);
    }

    static OrderedDictionary<RecipeData, ProductionBuildingData> FindBuildings(ProductionBuildingData[] buildings)
    {
        var found = new OrderedDictionary<RecipeData, ProductionBuildingData>();
        foreach (var building in buildings)
            foreach (var recipe in building.recipes!.elements)
            {
                if (found.TryGetValue(recipe, out var earlier))
                    Logger.Current.LogWarning($"Recipe {recipe.owner} {recipe.fileId} is made in several buildings {building} {earlier}");
                found[recipe] = building;
            }
        return found;
    }
}
