namespace Corvane;

/// <summary>Collects the tables of the item map from the configuration.</summary>
/// <remarks><see cref="ItemsMap"/> calls this only once for each combination of experiments, because they can change the configuration.</remarks>
static class ItemsMapBuilder
{
    public static ItemsMapCalc Build()
    {
        var production = new ProductionTables();
        var prosperity = new ProsperityLimits();
        return new(new ItemsMapTables
        {
            RecipeByItem = production.RecipeByItem,
            RecipesByCostItem = production.FindUses(),
            BuildingByRecipe = production.BuildingByRecipe,
            ManufactureByItem = ItemSourceFinder.FindManufactures(),
            IslandByItem = ItemSourceFinder.FindIslands(),
            SlotsBySkin = FindSlots(),
            BlastItems = ItemSourceFinder.FindBlastItems(),
            CargoportItems = ItemSourceFinder.FindCargoportItems(),
            ProducibleItemsByLevel = ForEachLevel(production.GetProducts),
            BuildingsByLevel = ForEachLevel(production.GetBuildings),
            MaxProsperityByLevel = ForEachLevel(prosperity.GetMaximum),
            FullExpCostByItem = production.GetFullExpCosts(),
            Characters = [.. GameData.All<CharacterData>()],
            CurrencyStockExchanges = FindExchanges(),
        });
    }

    /// <summary>Returns a table with one row for each player level, starting with level 1.</summary>
    static T[] ForEachLevel<T>(Func<int, T> getRow) => [.. Enumerable.Range(1, GlobalConfigs.Instance.levels.Length).Select(getRow)];

    /// <summary>Returns the town's buildings and decorations that can use a skin, by the skin.</summary>
    static ILookup<ItemId, CitySlotData> FindSlots()
    {
        var uses = from slot in GameData.All<CitySlotData>()
                   from skin in slot.SlotSkins
                   where skin is not null
                   select (Skin: skin.itemId, Slot: slot);
        return uses.ToLookup(use => use.Skin, use => use.Slot);
    }

    /// <summary>Returns the records that define the prices of currencies.</summary>
    static IStockExchangeCurrency[] FindExchanges()
    {
        var records = GameData.AllAsInterface<IStockExchangeCurrency>();
        // Leaves out null, which stands for a record that an experiment has replaced with one that defines no prices.
        return [.. records.OfType<IStockExchangeCurrency>()];
    }
}
