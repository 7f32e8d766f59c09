namespace Corvane;

/// <summary>The tables from which <see cref="ItemsMapCalc"/> takes its results.</summary>
sealed class ItemsMapTables
{
    public required IReadOnlyDictionary<ItemId, RecipeData> RecipeByItem { get; init; }
    public required ILookup<ItemId, RecipeData> RecipesByCostItem { get; init; }
    public required IReadOnlyDictionary<RecipeData, ProductionBuildingData> BuildingByRecipe { get; init; }
    public required IReadOnlyDictionary<ItemId, ManufactureData> ManufactureByItem { get; init; }
    public required IReadOnlyDictionary<ItemId, HydroplaneIslandData> IslandByItem { get; init; }
    public required ILookup<ItemId, CitySlotData> SlotsBySkin { get; init; }
    public required IReadOnlySet<ItemId> BlastItems { get; init; }
    public required IReadOnlySet<ItemId> CargoportItems { get; init; }

    /// <summary>The items that buildings can produce at each player level, starting with level 1.</summary>
    public required ItemData[][] ProducibleItemsByLevel { get; init; }
    public required (ProductionBuildingData Building, ItemData[] Items)[][] BuildingsByLevel { get; init; }
    public required int[] MaxProsperityByLevel { get; init; }
    public required IReadOnlyDictionary<ItemId, int> FullExpCostByItem { get; init; }

    public required CharacterData[] Characters { get; init; }
    public required IStockExchangeCurrency[] CurrencyStockExchanges { get; init; }
}
