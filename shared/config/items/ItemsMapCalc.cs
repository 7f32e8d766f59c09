using Corvane.Modules;

namespace Corvane;

/// <summary>The item map: tells how items are made, where they come from, and which ones are available at a player level. Immutable.</summary>
/// <remarks>The other parts of this class contain the sources of items and the lists of available items.</remarks>
public sealed partial class ItemsMapCalc
{
    readonly ItemsMapTables _tables;

    internal ItemsMapCalc(ItemsMapTables tables) => _tables = tables;

    public int CurrentMaxProsperity => GetMaxProsperity(Inventory.InstanceReadonly.level);

    /// <summary>Returns the recipe that makes the item, or null if no building produces it.</summary>
    public RecipeData? GetRecipe(ItemId item) => _tables.RecipeByItem.GetValueOrDefault(item);

    /// <summary>Returns the list of recipes that contains the item's recipe, or null if the item has no recipe.</summary>
    public BuildingRecipesData? GetRecipes(ItemId item) => GetRecipe(item)?.GetOwner<BuildingRecipesData>();

    /// <summary>Returns the recipes that need the item as an ingredient.</summary>
    public IEnumerable<RecipeData> GetRecipesByCost(ItemId item) => _tables.RecipesByCostItem[item];

    public ProductionBuildingData? GetProductionBuilding(RecipeData? recipe) =>
        recipe is null ? null : _tables.BuildingByRecipe.GetValueOrDefault(recipe);

    public ProductionBuildingData? GetProductionBuilding(ItemId item, out RecipeData? recipe)
    {
        recipe = GetRecipe(item);
        return GetProductionBuilding(recipe);
    }

    /// <summary>Returns the building that has this list of recipes. Null if the list is empty.</summary>
    public ProductionBuildingData? GetProductionBuilding(BuildingRecipesData recipes) => GetProductionBuilding(recipes.elements.FirstOrDefault());

    /// <summary>Returns the feed mill that makes the item. Mills have no recipes.</summary>
    public ManufactureData? GetManufactureBuilding(ItemId item) => _tables.ManufactureByItem.GetValueOrDefault(item);

    /// <summary>Whether a building has a recipe for the item. The player doesn't need to own the building.</summary>
    public bool CanProduce(ItemId item) => GetProductionBuilding(item, out _) is not null;

    /// <summary>Returns everything that must be produced to make the stack: its ingredients, their ingredients, and so on.</summary>
    public IEnumerable<ItemStack> GetComponents(ItemStack stack) => GetComponents(stack, []);

    /// <summary>Returns the experience for one unit including all of its ingredients, or 0 if the item has no recipe.</summary>
    public int GetFullExpCost(ItemId item) => _tables.FullExpCostByItem.GetValueOrDefault(item);

    /// <summary>Returns the town's buildings and decorations that can use the skin.</summary>
    public IEnumerable<CitySlotData> GetSlots(CitySlotSkinData skin) => _tables.SlotsBySkin[skin.itemId];

    /// <summary>Returns the highest prosperity that a town can have at the given player level, or 0 if the level doesn't exist.</summary>
    public int GetMaxProsperity(int level) => _tables.MaxProsperityByLevel.At(level - 1);

    /// <summary>Returns the price of a currency in diamonds and how its amount grows automatically, or null if no record defines them.</summary>
    /// <remarks>
    /// If several records define them, returns the first. Must not allocate memory, because screens read amounts of currencies in
    /// every frame.
    /// </remarks>
    public IStockExchangeInfo? Exchange(CurrencyType currency)
    {
        foreach (var config in _tables.CurrencyStockExchanges)
            if (config.Exchange(currency) is { } exchange)
                return exchange;
        return null;
    }

    /// <summary>Returns the ingredients of the stack and their ingredients.</summary>
    /// <param name="stack">The stack to produce.</param>
    /// <param name="above">The products for which this stack is needed. An item that is its own ingredient would otherwise cause an endless loop.</param>
    IEnumerable<ItemStack> GetComponents(ItemStack stack, ItemId[] above)
    {
        if (GetRecipe(stack.itemId) is not { } recipe)
            yield break;
        if (above.Contains(stack.itemId))
        {
            Logger.Current.LogError($"Item {stack.itemId.ToKeyString()} is made of itself");
            yield break;
        }
        foreach (var cost in recipe.cost)
            if (cost.stackType == StackType.Item && CanProduce(cost.itemId))
            {
                var component = cost.Multiply(stack.amount);
                yield return component;
                foreach (var part in GetComponents(component, [.. above, stack.itemId]))
                    yield return part;
            }
    }
}
