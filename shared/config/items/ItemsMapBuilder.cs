namespace Corvane;

/// <summary>
/// Creates the item map for the current player's experiments. The map tells where each item comes from and at which player
/// level it is available.
/// </summary>
sealed class ItemsMapBuilder
{
    readonly OrderedDictionary<RecipeData, ProductionBuildingData> _buildingByRecipe = new();
    readonly OrderedDictionary<ItemId, RecipeData> _recipeByItem = new();
    readonly Dictionary<ItemId, List<RecipeData>> _recipesByCostItem = [];

    int Levels => GlobalConfigs.Instance.levels.Length;

    public ItemsMapCalc Build()
    {
        var buildings = GameData.All<ProductionBuildingData>().Where(building => building.recipes is not null).ToArray();
        FindRecipes(buildings);
        var producible = GameData.All<ItemData>().Where(item => _recipeByItem.ContainsKey(item.itemId)).ToArray();
        var itemsByLevel = ForEachLevel(level => producible.Where(item => _recipeByItem[item.itemId].level <= level).ToArray());

        var fullExpCosts = new Dictionary<ItemId, int>();
        foreach (var item in producible)
            FullExpCost(item, fullExpCosts);

        var tables = new ItemsMapTables
        {
            RecipeByItem = _recipeByItem,
            RecipesByCostItem = _recipesByCostItem,
            BuildingByRecipe = _buildingByRecipe,
            ManufactureByItem = FindManufactures(),
            IslandByItem = FindIslands(),
            SlotsBySkin = FindSlots(),
            BlastItems = FindBlastItems(),
            CargoportItems = FindCargoportItems(),
            ProducibleItemsByLevel = itemsByLevel,
            BuildingsByLevel = ForEachLevel(level => ProductionAt(level, buildings, itemsByLevel[level - 1])),
            MaxProsperityByLevel = ProsperityByLevel(),
            FullExpCostByItem = fullExpCosts,
            Characters = [.. GameData.All<CharacterData>()],
            CurrencyStockExchanges = [.. GameData.AllAsInterface<IStockExchangeCurrency>().OfType<IStockExchangeCurrency>()],
        };
        return new(tables);
    }

    T[] ForEachLevel<T>(Func<int, T> make) => [.. Enumerable.Range(1, Levels).Select(make)];

    void FindRecipes(ProductionBuildingData[] buildings)
    {
        foreach (var building in buildings)
            foreach (var recipe in building.recipes!.elements)
            {
                if (_buildingByRecipe.TryGetValue(recipe, out var earlier))
                    Logger.Current.LogWarning($"Recipe {recipe.owner} {recipe.fileId} is made in several buildings {building} {earlier}");
                _buildingByRecipe[recipe] = building;
            }

        // Golden feed is only another way to make a product, so it isn't the product's recipe.
        foreach (var recipe in _buildingByRecipe.Keys.Where(recipe => !recipe.IsGoldenFeed))
            foreach (var reward in recipe.rewards.Where(stack => stack.stackType == StackType.Item))
            {
                foreach (var cost in recipe.cost.Where(stack => stack.stackType == StackType.Item))
                    _recipesByCostItem.AddToList(cost.itemId, recipe);
                AddFirst(_recipeByItem, reward.itemId, recipe, "recipe");
            }
    }

    static OrderedDictionary<ItemId, ManufactureData> FindManufactures()
    {
        var found = new OrderedDictionary<ItemId, ManufactureData>();
        foreach (var building in GameData.All<ManufactureData>())
            foreach (var reward in building.manufacture.reward.Where(stack => stack.stackType == StackType.Item))
                AddFirst(found, reward.itemId, building, "manufacture");
        return found;
    }

    static OrderedDictionary<ItemId, HydroplaneIslandData> FindIslands()
    {
        var found = new OrderedDictionary<ItemId, HydroplaneIslandData>();
        foreach (var (reward, island) in HydroplaneData.Instance.GetAllRewards().Where(entry => entry.Award.IsAnyItem))
            AddFirst(found, reward.itemId, island, "island");
        return found;
    }

    static Dictionary<ItemId, List<CitySlotData>> FindSlots()
    {
        var found = new Dictionary<ItemId, List<CitySlotData>>();
        foreach (var slot in GameData.All<CitySlotData>())
            foreach (var skin in slot.SlotSkins)
                if (skin is not null)
                    found.AddToList(skin.itemId, slot);
        return found;
    }

    static HashSet<ItemId> FindBlastItems() =>
        [.. BlastData.Instance.GetAllRewardChests().SelectMany(chest => chest.PossibleReward).Where(stack => stack.IsAnyItem).Select(stack => stack.itemId)];

    static HashSet<ItemId> FindCargoportItems() =>
        [.. CargoportConfig.Instance.awardPools.SelectMany(pool => Expand(pool.awards, [])).Select(stack => stack.itemId)];

    /// <summary>Replaces chests with their possible contents. Each chest is replaced only once, in case it contains itself.</summary>
    static IEnumerable<ItemStack> Expand(IEnumerable<ItemStack> stacks, HashSet<ItemId> opened)
    {
        foreach (var stack in stacks)
        {
            if (stack.stackType != StackType.DropTable)
            {
                yield return stack;
                continue;
            }
            bool isNew = opened.Add(stack.itemId);
            if (!isNew)
                continue;
            foreach (var content in Expand(stack.dropTable.PossibleReward, opened))
                yield return content;
        }
    }

    (ProductionBuildingData, ItemData[])[] ProductionAt(int level, ProductionBuildingData[] buildings, ItemData[] items)
    {
        var byBuilding = items.ToLookup(item => _buildingByRecipe[_recipeByItem[item.itemId]]);
        return [.. buildings.Where(building => building.Level <= level).Select(building => (building, byBuilding[building].ToArray()))];
    }

    /// <summary>Returns the highest prosperity that the town can have at each player level. Assumes that each building has only one lot.</summary>
    int[] ProsperityByLevel()
    {
        var steps = new List<(int Level, CityBuildingSlotData Building, int Prosperity)>();
        foreach (var slot in CityData.Instance.AllSlots.OfType<CityBuildingInstanceData>())
            if (slot.SlotData is { } building)
                foreach (var level in building.availableLevels.Where(level => level.prosperity > 0))
                    steps.Add((Math.Max(1, Math.Max(level.requiredLevel, slot.requiredLevel)), building, level.prosperity));

        // The prosperity of each building with the highest level that it can have so far.
        var reached = new Dictionary<ItemId, int>();
        var stepsAt = steps.ToLookup(step => step.Level);
        int[] prosperity = new int[Levels];
        for (int level = 1; level <= Levels; level++)
        {
            // A later step of the same building replaces the earlier one, because prosperity isn't added up.
            foreach (var step in stepsAt[level])
                reached[step.Building.itemId] = step.Prosperity;
            prosperity[level - 1] = reached.Values.Sum() + GlobalConfigs.Instance.basePlayerProsperity;
        }
        return prosperity;
    }

    /// <summary>Returns the experience for one unit of the item, including the experience for all of its ingredients.</summary>
    /// <param name="item">An item that has a recipe.</param>
    /// <param name="known">The results so far. Contains 0 for each item that is still being calculated, because an item can be its own ingredient.</param>
    int FullExpCost(ItemData item, Dictionary<ItemId, int> known)
    {
        if (known.TryGetValue(item.itemId, out int sum))
            return sum;
        known[item.itemId] = 0;
        sum = item.expCount;
        foreach (var cost in _recipeByItem[item.itemId].cost)
            if (cost.stackType == StackType.Item && _recipeByItem.ContainsKey(cost.itemId))
                sum += FullExpCost(cost.item!, known) * cost.amount;
        return known[item.itemId] = sum;
    }

    /// <summary>Registers the source of an item. If the configuration names several sources of a kind, keeps the first and logs a warning.</summary>
    static void AddFirst<T>(OrderedDictionary<ItemId, T> sources, ItemId item, T source, string kind) where T : class
    {
        if (!sources.TryGetValue(item, out var first))
            sources.Add(item, source);
        else if (!ReferenceEquals(first, source))
            Logger.Current.LogWarning($"Item {item.ToKeyString()} already in {kind} {first} ({source})");
    }
}
