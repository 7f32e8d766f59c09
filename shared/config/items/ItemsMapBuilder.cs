namespace Corvane;

/// <summary>Collects the tables of the item map from the configuration.</summary>
/// <remarks><see cref="ItemsMap"/> calls this only once for each combination of experiments, because they can change the configuration.</remarks>
static class ItemsMapBuilder
{
    public static ItemsMapCalc Build()
    {
        var buildings = GameData.All<ProductionBuildingData>().Where(building => building.recipes is not null).ToArray();
        var buildingByRecipe = FindBuildings(buildings);
        // Golden feed is only another way to make a product, so it isn't the product's recipe.
        var recipes = buildingByRecipe.Keys.Where(recipe => !recipe.IsGoldenFeed).ToArray();
        var recipeByItem = ItemSourceFinder.FindRecipes(recipes);
        var products = GameData.All<ItemData>().Where(item => recipeByItem.ContainsKey(item.itemId)).ToArray();
        var fullExpCosts = new FullExpCosts(recipeByItem);

        return new(new ItemsMapTables
        {
            RecipeByItem = recipeByItem,
            RecipesByCostItem = FindUses(recipes),
            BuildingByRecipe = buildingByRecipe,
            ManufactureByItem = ItemSourceFinder.FindManufactures(),
            IslandByItem = ItemSourceFinder.FindIslands(),
            SlotsBySkin = FindSlots(),
            BlastItems = ItemSourceFinder.FindBlastItems(),
            CargoportItems = ItemSourceFinder.FindCargoportItems(),
            ProducibleItemsByLevel = ForEachLevel(GetProducts),
            BuildingsByLevel = ForEachLevel(GetProduction),
            MaxProsperityByLevel = ForEachLevel(GetMaxProsperity),
            FullExpCostByItem = products.ToDictionary(item => item.itemId, fullExpCosts.Get),
            Characters = [.. GameData.All<CharacterData>()],
            CurrencyStockExchanges = [.. GameData.AllAsInterface<IStockExchangeCurrency>().OfType<IStockExchangeCurrency>()],
        });

        ItemData[] GetProducts(int playerLevel) => [.. products.Where(item => recipeByItem[item.itemId].level <= playerLevel)];

        (ProductionBuildingData, ItemData[])[] GetProduction(int playerLevel)
        {
            var byBuilding = GetProducts(playerLevel).ToLookup(item => buildingByRecipe[recipeByItem[item.itemId]]);
            return [.. buildings.Where(building => building.Level <= playerLevel).Select(building => (building, byBuilding[building].ToArray()))];
        }
    }

    /// <summary>Returns a table with one row for each player level, starting with level 1.</summary>
    static T[] ForEachLevel<T>(Func<int, T> getRow) => [.. Enumerable.Range(1, GlobalConfigs.Instance.levels.Length).Select(getRow)];

    /// <summary>Returns the building in which each recipe is made.</summary>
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

    /// <summary>Returns the recipes that need an item, by the item. A recipe is listed once for each item that it produces.</summary>
    static Dictionary<ItemId, List<RecipeData>> FindUses(RecipeData[] recipes)
    {
        var found = new Dictionary<ItemId, List<RecipeData>>();
        foreach (var recipe in recipes)
            foreach (var _ in recipe.rewards.Where(ItemSourceFinder.IsItem))
                foreach (var cost in recipe.cost.Where(ItemSourceFinder.IsItem))
                    found.AddToList(cost.itemId, recipe);
        return found;
    }

    /// <summary>Returns the town's buildings and decorations that can use a skin, by the skin.</summary>
    static Dictionary<ItemId, List<CitySlotData>> FindSlots()
    {
        var found = new Dictionary<ItemId, List<CitySlotData>>();
        foreach (var slot in GameData.All<CitySlotData>())
            foreach (var skin in slot.SlotSkins)
                if (skin is not null)
                    found.AddToList(skin.itemId, slot);
        return found;
    }

    /// <summary>Returns the highest prosperity that the town can have at a player level: the sum of what each building can give by then.</summary>
    static int GetMaxProsperity(int playerLevel)
    {
        var steps = CityData.Instance.AllSlots.OfType<CityBuildingInstanceData>()
            .SelectMany(lot => lot.SlotData?.availableLevels ?? [], (lot, step) => (lot, step, level: Math.Max(lot.requiredLevel, step.requiredLevel)))
            .Where(entry => entry.level <= playerLevel && entry.step.prosperity > 0).OrderBy(entry => entry.level);
        // A step replaces the prosperity of the previous one. A building counts once, even if it has several lots.
        return GlobalConfigs.Instance.basePlayerProsperity
            + steps.GroupBy(entry => entry.lot.SlotData!.itemId).Sum(building => building.Last().step.prosperity);
    }
}
