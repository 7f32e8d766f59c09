using Corvane.Modules;

namespace Corvane;

/// <summary>The item map: tells where items come from, and which ones are available at a player level. Immutable.</summary>
/// <remarks>
/// Lists are in the order of the configuration. Lists that depend on the player's own buildings are evaluated during enumeration.
/// </remarks>
public sealed class ItemsMapCalc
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
    /// <remarks>If an item has several sources, only the first of them counts, in the same order as in <see cref="GetSource"/>.</remarks>
    public int GetLevel(ItemId item)
    {
        if (GetRecipe(item) is { } recipe)
            return recipe.level;
        if (GetManufactureBuilding(item) is { } manufacture)
            return manufacture.Level;
        if (_tables.BlastItems.Contains(item))
            return BlastData.Instance.Level;
        if (_tables.IslandByItem.TryGetValue(item, out var island))
            return island.requiredLevel;
        if (_tables.CargoportItems.Contains(item))
            return CargoportConfig.Instance.Level;
        if (ArchitectureBureauData.Instance.HasItem(item))
            return ArchitectureBureauData.Instance.Level;
        if (item == BlastData.EnergyTicketId)
            return BlastData.Instance.Level;
        return item == CargoportConfig.Instance.Ticket.itemId ? CargoportConfig.Instance.Level : 0;
    }

    /// <summary>Whether the player can obtain the item: the level is high enough, and the item's source is unlocked.</summary>
    public bool IsAvailable(ItemId item, int level) => GetLevel(item) <= level && FindLock(item)?.GetRequirement() is null;

    public bool IsAvailable(IEnumerable<ItemStack> stacks, int level) => stacks.All(stack => IsAvailable(stack.itemId, level));

    public bool IsAvailable(IEnumerable<ItemStack> stacks) => IsAvailable(stacks, Inventory.InstanceReadonly.level);

    /// <summary>Returns everything that must be produced to make the stack: its ingredients, their ingredients, and so on.</summary>
    public IEnumerable<ItemStack> GetComponents(ItemStack stack) => GetComponents(stack, []);

    /// <summary>Returns the experience for one unit including all of its ingredients, or 0 if the item has no recipe.</summary>
    public int GetFullExpCost(ItemId item) => _tables.FullExpCostByItem.GetValueOrDefault(item);

    // The following lists tell which items exist for a player of a certain level. "Producible" items have a recipe, even if the player hasn't built the
    // building for it.

    public ItemData[] GetProducibleItems(int level) => _tables.ProducibleItemsByLevel.GetClamped(level - 1) ?? [];

    /// <summary>Returns the production buildings that are available at a player level, each with the items that it can produce at that level.</summary>
    public (ProductionBuildingData Building, ItemData[] Items)[] GetProductionBuildings(int level) => _tables.BuildingsByLevel.GetClamped(level - 1) ?? [];

    public IEnumerable<ProductionBuildingData> AvailableProductionBuildings(int level) => GetProductionBuildings(level).Select(row => row.Building);

    /// <summary>Returns the items that the player's own buildings can produce at the given level.</summary>
    public IEnumerable<ItemData> AvailableInBuiltBuildings(int level) =>
        GetProductionBuildings(level).Where(row => PlayerMap.InstanceReadonly.HaveBuildingEntity(row.Building.itemId)).SelectMany(row => row.Items);

    /// <summary>Returns the items that feed mills make. These have no recipes.</summary>
    public IEnumerable<ItemData> GetManufactureItems(int level) =>
        _tables.ManufactureByItem.Where(entry => entry.Value.Level <= level).Select(entry => Item(entry.Key));

    /// <summary>Returns the items that planes can bring from islands.</summary>
    public IEnumerable<ItemData> GetHydroplaneItems(int level) =>
        _tables.IslandByItem.Where(entry => entry.Value.requiredLevel <= level).Select(entry => GameData.As<GameItem>(entry.Key)).OfType<ItemData>();

    /// <summary>Returns the items that orders can ask for at the given player level.</summary>
    public IEnumerable<ItemData> AvailableForOrder(int level) =>
        GetProducibleItems(level).Concat(GetHydroplaneItems(level)).Where(HasComplexity);

    /// <summary>Returns the items that the market can sell at the given player level.</summary>
    public IEnumerable<ItemData> AvailableForMarket(int level) =>
        GetProducibleItems(level).Concat(GetManufactureItems(level)).Concat(GetHydroplaneItems(level)).Where(HasComplexity);

    /// <summary>Returns the items that ships can ask for: only those that the player's buildings and planes can already deliver.</summary>
    public IEnumerable<ItemData> AvailableForPort(int level) =>
        AvailableInBuiltBuildings(level).Concat(GetHydroplaneItems(level)).Where(item => HasComplexity(item) && CanDeliver(item));

    /// <summary>Returns the items that the architecture bureau can ask for, the same as <see cref="AvailableForPort"/>.</summary>
    public IEnumerable<ItemData> AvailableForBureau(int level) => AvailableForPort(level);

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
    /// <remarks>Items that ships bring have no such feature, although the ticket of the port has one.</remarks>
    IHasPrerequisites? FindLock(ItemId item)
    {
        if (_tables.BlastItems.Contains(item))
            return BlastData.Instance;
        if (_tables.IslandByItem.ContainsKey(item))
            return HydroplaneData.Instance;
        if (ArchitectureBureauData.Instance.HasItem(item))
            return ArchitectureBureauData.Instance;
        if (item == BlastData.EnergyTicketId)
            return BlastData.Instance;
        return item == CargoportConfig.Instance.Ticket.itemId ? CargoportConfig.Instance : null;
    }

    /// <summary>Returns the ingredients of the stack and their ingredients.</summary>
    /// <param name="stack">The stack to produce.</param>
    /// <param name="above">The items whose ingredients are being collected. They are skipped, because an item can be its own ingredient.</param>
    IEnumerable<ItemStack> GetComponents(ItemStack stack, HashSet<ItemId> above)
    {
        if (GetRecipe(stack.itemId) is not { } recipe)
            yield break;
        if (!above.Add(stack.itemId))
        {
            Logger.Current.LogError($"Item {stack.itemId.ToKeyString()} is made of itself");
            yield break;
        }
        try
        {
            foreach (var cost in recipe.cost)
            {
                if (cost.stackType != StackType.Item || !CanProduce(cost.itemId))
                    continue;
                var component = cost.Multiply(stack.amount);
                yield return component;
                foreach (var part in GetComponents(component, above))
                    yield return part;
            }
        }
        finally
        {
            // This also runs if the caller stops early. Otherwise, the item would seem to be its own ingredient the next time.
            above.Remove(stack.itemId);
        }
    }

    /// <summary>Whether the player's buildings and planes can already deliver the item and everything that it is made of.</summary>
    bool CanDeliver(ItemData item)
    {
        var recipes = Recipes.InstanceReadonly;
        var planes = Hydroplanes.InstanceReadonly;
        if (planes.CanGet(item))
            return true;
        var stack = ItemStack.Item(item, 1);
        return GetComponents(stack).Prepend(stack).All(part => recipes.CanCreate(part.item!) && CanFetchIngredients(part.itemId));

        // Recipes.CanCreate only checks the buildings, so the ingredients that planes bring are missing there.
        bool CanFetchIngredients(ItemId product) =>
            (GetRecipe(product)?.cost ?? []).All(cost => GetSource(cost.itemId) != ItemSource.Hydroplane || planes.CanFetch(cost.item!));
    }

    static ItemData Item(ItemId id) => GameData.As<ItemData>(id, throwOnNotFound: true)!;

    /// <summary>Whether generated orders and offers may contain the item. Items without complexity are left out.</summary>
    static bool HasComplexity(ItemData item) => item.complexity > 0;
}
