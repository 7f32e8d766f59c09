using Corvane.Modules;

namespace Corvane;

/// <summary>The item map: tells where items come from, and which ones are available at a player level. Immutable.</summary>
/// <remarks>The other part of this class contains the lists of available items.</remarks>
public sealed partial class ItemsMapCalc
{
    readonly ItemsMapTables _tables;

    internal ItemsMapCalc(ItemsMapTables tables) => _tables = tables;

    public int CurrentMaxProsperity => GetMaxProsperity(Inventory.InstanceReadonly.level);

    public RecipeData? GetRecipe(ItemId item) => _tables.RecipeByItem.GetValueOrDefault(item);

    /// <summary>Returns the list of recipes that contains the item's recipe, or null if the item has no recipe.</summary>
    public BuildingRecipesData? GetRecipes(ItemId item) => GetRecipe(item)?.GetOwner<BuildingRecipesData>();

    /// <summary>Returns all recipes that need the item as an ingredient.</summary>
    public IEnumerable<RecipeData> GetRecipesByCost(ItemId item) => _tables.RecipesByCostItem.GetValueOrDefault(item, []);

    public ProductionBuildingData? GetProductionBuilding(RecipeData? recipe) =>
        recipe is null ? null : _tables.BuildingByRecipe.GetValueOrDefault(recipe);

    public ProductionBuildingData? GetProductionBuilding(ItemId item, out RecipeData? recipe) =>
        GetProductionBuilding(recipe = GetRecipe(item));

    public ProductionBuildingData? GetProductionBuilding(BuildingRecipesData recipes) => GetProductionBuilding(recipes.elements.FirstOrDefault());

    public ManufactureData? GetManufactureBuilding(ItemId item) => _tables.ManufactureByItem.GetValueOrDefault(item);

    public bool CanProduce(ItemId item) => GetProductionBuilding(item, out _) is not null;

    /// <summary>Returns where the item comes from, or null for items that only orders, quests and the like give.</summary>
    public ItemSource? GetSource(ItemId item)
    {
        if (GetRecipes(item) is { } recipes)
            return recipes.ItemSource;
        if (_tables.ManufactureByItem.ContainsKey(item))
            return ItemSource.Manufacture;
        if (_tables.BlastItems.Contains(item))
            return ItemSource.Blast;
        if (_tables.IslandByItem.ContainsKey(item))
            return ItemSource.Hydroplane;
        return _tables.CargoportItems.Contains(item) ? ItemSource.Cargoport : null;
    }

    /// <summary>Whether ships bring the item. <see cref="GetSource"/> doesn't show this if the item also has another source.</summary>
    public bool ComesByShip(ItemId item) => _tables.CargoportItems.Contains(item);

    /// <summary>Returns the lowest player level at which the item can be obtained, or 0 if there is no restriction.</summary>
    /// <remarks>If an item has several sources, only the one that <see cref="GetSource"/> returns counts.</remarks>
    public int GetLevel(ItemId item) => GetSource(item) switch
    {
        ItemSource.Manufacture => _tables.ManufactureByItem[item].Level,
        ItemSource.Blast => BlastData.Instance.Level,
        ItemSource.Hydroplane => _tables.IslandByItem[item].requiredLevel,
        ItemSource.Cargoport => CargoportConfig.Instance.Level,
        null => FindUse(item) switch
        {
            ArchitectureBureauData bureau => bureau.Level,
            BlastData puzzle => puzzle.Level,
            CargoportConfig port => port.Level,
            _ => 0,
        },
        _ => _tables.RecipeByItem[item].level, // All other sources are buildings with recipes.
    };

    /// <summary>Whether the player can obtain the item: the level is high enough, and the item's source is unlocked.</summary>
    public bool IsAvailable(ItemId item, int level) => GetLevel(item) <= level && FindLock(item)?.GetRequirement() is null;

    public bool IsAvailable(IEnumerable<ItemStack> stacks, int level) => stacks.All(stack => IsAvailable(stack.itemId, level));

    public bool IsAvailable(IEnumerable<ItemStack> stacks) => IsAvailable(stacks, Inventory.InstanceReadonly.level);

    /// <summary>Returns everything that must be produced to make the stack: its ingredients, their ingredients, and so on.</summary>
    public IEnumerable<ItemStack> GetComponents(ItemStack stack) => GetComponents(stack, []);

    /// <summary>Returns the experience for one unit including all of its ingredients, or 0 if the item has no recipe.</summary>
    public int GetFullExpCost(ItemId item) => _tables.FullExpCostByItem.GetValueOrDefault(item);

    /// <summary>Returns the town's buildings and decorations that can use the skin.</summary>
    public IEnumerable<CitySlotData> GetSlots(CitySlotSkinData skin) => _tables.SlotsBySkin.GetValueOrDefault(skin.itemId, []);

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

    /// <summary>Returns the feature that the player must unlock to obtain the item. Null if only the player's level matters.</summary>
    /// <remarks>
    /// Items that ships bring have no such feature, although the ticket of the port has one. Recipes and mills aren't considered, so an item that an
    /// island also yields needs the pier.
    /// </remarks>
    IHasPrerequisites? FindLock(ItemId item)
    {
        if (_tables.BlastItems.Contains(item))
            return BlastData.Instance;
        return _tables.IslandByItem.ContainsKey(item) ? HydroplaneData.Instance : FindUse(item);
    }

    /// <summary>Returns the feature in which the player spends a compass or a ticket, or null for other items.</summary>
    /// <remarks>Many features give these items, so they have no source. They are available together with the feature that needs them.</remarks>
    static IHasPrerequisites? FindUse(ItemId item)
    {
        if (ArchitectureBureauData.Instance.HasItem(item))
            return ArchitectureBureauData.Instance;
        if (item == BlastData.EnergyTicketId)
            return BlastData.Instance;
        return item == CargoportConfig.Instance.Ticket.itemId ? CargoportConfig.Instance : null;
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
