using Corvane.Modules;

namespace Corvane;

/// <summary>Answers where items come from, from which level, and what there is at a level. Made once and never changed.</summary>
/// <remarks>Lists come in the order of the configuration. Those of the players' own buildings are worked out as they are walked.</remarks>
public sealed class ItemsMapCalc
{
    readonly ItemsMapTables _tables;

    internal ItemsMapCalc(ItemsMapTables tables) => _tables = tables;

    public int CurrentMaxProsperity => GetMaxProsperity(Inventory.InstanceReadonly.level);

    public RecipeData? GetRecipe(ItemId item) => _tables.RecipeByItem.GetValueOrDefault(item);

    /// <summary>The recipes among which that of the item stands.</summary>
    public BuildingRecipesData? GetRecipes(ItemId item) => GetRecipe(item)?.GetOwner<BuildingRecipesData>();

    /// <summary>Recipes that use the item up.</summary>
    public IEnumerable<RecipeData> GetRecipesByCost(ItemId item) => _tables.RecipesByCostItem.GetValueOrDefault(item, []);

    public ProductionBuildingData? GetProductionBuilding(RecipeData? recipe) =>
        recipe is null ? null : _tables.BuildingByRecipe.GetValueOrDefault(recipe);

    public ProductionBuildingData? GetProductionBuilding(ItemId item, out RecipeData? recipe) =>
        GetProductionBuilding(recipe = GetRecipe(item));

    public ProductionBuildingData? GetProductionBuilding(BuildingRecipesData recipes) => GetProductionBuilding(recipes.elements.FirstOrDefault());

    public ManufactureData? GetManufactureBuilding(ItemId item) => _tables.ManufactureByItem.GetValueOrDefault(item);

    public bool CanProduce(ItemId item) => GetProductionBuilding(item, out _) is not null;

    /// <summary>None for items that only orders, quests and the like give.</summary>
    public ItemSource? GetSource(ItemId item) =>
        GetRecipes(item) is { } recipes ? recipes.ItemSource
        : _tables.ManufactureByItem.ContainsKey(item) ? ItemSource.Manufacture
        : _tables.BlastItems.Contains(item) ? ItemSource.Blast
        : _tables.IslandByItem.ContainsKey(item) ? ItemSource.Hydroplane
        : _tables.CargoportItems.Contains(item) ? ItemSource.Cargoport
        : null;

    /// <summary>Ships bring it, too: so do islands with most materials, but many levels later.</summary>
    public bool ComesByShip(ItemId item) => _tables.CargoportItems.Contains(item);

    /// <summary>The player level from which the item can be had; 0 when nothing holds it back.</summary>
    public int GetLevel(ItemId item) =>
        GetRecipe(item) is { } recipe ? recipe.level
        : GetManufactureBuilding(item) is { } manufacture ? manufacture.Level
        : _tables.BlastItems.Contains(item) ? BlastData.Instance.Level
        : _tables.IslandByItem.TryGetValue(item, out var island) ? island.requiredLevel
        : _tables.CargoportItems.Contains(item) ? CargoportConfig.Instance.Level
        : ArchitectureBureauData.Instance.HasItem(item) ? ArchitectureBureauData.Instance.Level
        : item == BlastData.EnergyTicketId ? BlastData.Instance.Level
        : item == CargoportConfig.Instance.Ticket.itemId ? CargoportConfig.Instance.Level
        : 0;

    /// <summary>The player can have the item by now: the level is reached and what gives it stands.</summary>
    public bool IsAvailable(ItemId item, int level)
    {
        if (GetLevel(item) > level)
            return false;
        var missing = _tables.BlastItems.Contains(item) ? BlastData.Instance.GetRequirement()
            : _tables.IslandByItem.ContainsKey(item) ? HydroplaneData.Instance.GetRequirement()
            : ArchitectureBureauData.Instance.HasItem(item) ? ArchitectureBureauData.Instance.GetRequirement()
            : item == BlastData.EnergyTicketId ? BlastData.Instance.GetRequirement()
            : item == CargoportConfig.Instance.Ticket.itemId ? CargoportConfig.Instance.GetRequirement()
            : null;
        return missing is null;
    }

    public bool IsAvailable(IEnumerable<ItemStack> stacks, int level) => stacks.All(stack => IsAvailable(stack.itemId, level));

    public bool IsAvailable(IEnumerable<ItemStack> stacks) => IsAvailable(stacks, Inventory.InstanceReadonly.level);

    /// <summary>Everything made on the way to the stack, down to the crops.</summary>
    public IEnumerable<ItemStack> GetComponents(ItemStack stack) => GetComponents(stack, []);

    /// <summary>The experience in one unit with all that it is made of; 0 for what nobody makes.</summary>
    public int GetFullExpCost(ItemId item) => _tables.FullExpCostByItem.GetValueOrDefault(item);

    public ItemData[] GetProducibleItems(int level) => _tables.ProducibleItemsByLevel.GetClamped(level - 1) ?? [];

    /// <summary>Each building with what it makes at that level.</summary>
    public (ProductionBuildingData Building, ItemData[] Items)[] GetProductionBuildings(int level) => _tables.BuildingsByLevel.GetClamped(level - 1) ?? [];

    public IEnumerable<ProductionBuildingData> AvailableProductionBuildings(int level) => GetProductionBuildings(level).Select(row => row.Building);

    /// <summary>What the player's own buildings make.</summary>
    public IEnumerable<ItemData> AvailableInBuiltBuildings(int level) =>
        GetProductionBuildings(level).Where(row => PlayerMap.InstanceReadonly.HaveBuildingEntity(row.Building.itemId)).SelectMany(row => row.Items);

    public IEnumerable<ItemData> GetManufactureItems(int level) =>
        _tables.ManufactureByItem.Where(entry => entry.Value.Level <= level).Select(entry => Item(entry.Key));

    public IEnumerable<ItemData> GetHydroplaneItems(int level) =>
        _tables.IslandByItem.Where(entry => entry.Value.requiredLevel <= level).Select(entry => GameData.As<GameItem>(entry.Key)).OfType<ItemData>();

    /// <summary>What orders may ask for.</summary>
    public IEnumerable<ItemData> AvailableForOrder(int level) =>
        GetProducibleItems(level).Concat(GetHydroplaneItems(level)).Where(IsCounted);

    /// <summary>What the market may sell.</summary>
    public IEnumerable<ItemData> AvailableForMarket(int level) =>
        GetProducibleItems(level).Concat(GetManufactureItems(level)).Concat(GetHydroplaneItems(level)).Where(IsCounted);

    /// <summary>What ships may ask for: only what the player has the means for already.</summary>
    public IEnumerable<ItemData> AvailableForPort(int level) =>
        AvailableInBuiltBuildings(level).Concat(GetHydroplaneItems(level)).Where(item => IsCounted(item) && HasMeansFor(item));

    /// <inheritdoc cref="AvailableForPort"/>
    public IEnumerable<ItemData> AvailableForBureau(int level) => AvailableForPort(level);

    /// <summary>Slots that can wear the skin.</summary>
    public IEnumerable<CitySlotData> GetSlots(CitySlotSkinData skin) => _tables.SlotsBySkin.GetValueOrDefault(skin.itemId, []);

    /// <summary>The highest prosperity that a city can have at that level; 0 for levels that don't exist.</summary>
    public int GetMaxProsperity(int level) => _tables.MaxProsperityByLevel.At(level - 1);

    /// <summary>How the first configuration that prices the currency does so.</summary>
    /// <remarks>Screens ask for amounts of the wallet in every frame, so this must not allocate.</remarks>
    public IStockExchangeInfo? Exchange(CurrencyType currency)
    {
        foreach (var config in _tables.CurrencyStockExchanges)
            if (config.Exchange(currency) is { } exchange)
                return exchange;
        return null;
    }

    /// <summary>An item that is made of itself would never end; it is left out below itself.</summary>
    IEnumerable<ItemStack> GetComponents(ItemStack stack, HashSet<ItemId> above)
    {
        if (GetRecipe(stack.itemId) is not { } recipe)
            yield break;
        if (!above.Add(stack.itemId))
        {
            Logger.Current.LogError($"Item {stack.itemId.ToKeyString()} is made of itself");
            yield break;
        }
        foreach (var cost in recipe.cost)
        {
            if (cost.stackType != StackType.Item || !CanProduce(cost.itemId))
                continue;
            var component = cost.Multiply(stack.amount);
            yield return component;
            foreach (var part in GetComponents(component, above))
                yield return part;
        }
        above.Remove(stack.itemId);
    }

    /// <summary>The player's own buildings make the item and all that goes into it, and planes bring the rest.</summary>
    bool HasMeansFor(ItemData item)
    {
        var (recipes, planes) = (Recipes.InstanceReadonly, Hydroplanes.InstanceReadonly);
        var stack = ItemStack.Item(item, 1);
        return planes.CanGet(item) || GetComponents(stack).Prepend(stack).All(part => recipes.CanCreate(part.item!)
            && (GetRecipe(part.itemId)?.cost ?? []).All(cost => GetSource(cost.itemId) != ItemSource.Hydroplane || planes.CanFetch(cost.item!)));
    }

    static ItemData Item(ItemId id) => GameData.As<ItemData>(id, throwOnNotFound: true)!;

    /// <summary>Without complexity an item is too cheap to ask for.</summary>
    static bool IsCounted(ItemData item) => item.complexity > 0;
}
