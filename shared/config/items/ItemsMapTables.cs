namespace Corvane;

/// <summary>The tables from which <see cref="ItemsMapCalc"/> takes its results.</summary>
/// <remarks>Tables whose names end with "ByLevel" have one row for each player level. The row for a level has the index <c>level - 1</c>.</remarks>
sealed class ItemsMapTables
{
    /// <summary>The recipe that makes each item. If there are several, the first one in the configuration.</summary>
    /// <remarks>Recipes with golden feed don't count, because they are only another way to make a product.</remarks>
    public required IReadOnlyDictionary<ItemId, RecipeData> RecipeByItem { get; init; }

    /// <summary>The recipes that need each item as an ingredient, without those with golden feed.</summary>
    public required ILookup<ItemId, RecipeData> RecipesByCostItem { get; init; }

    /// <summary>The building in which each recipe is made, including recipes with golden feed.</summary>
    public required IReadOnlyDictionary<RecipeData, ProductionBuildingData> BuildingByRecipe { get; init; }

    /// <summary>The feed mill that makes each item. Mills have no recipes.</summary>
    public required IReadOnlyDictionary<ItemId, ManufactureData> ManufactureByItem { get; init; }

    /// <summary>The island from which planes bring each item.</summary>
    public required IReadOnlyDictionary<ItemId, HydroplaneIslandData> IslandByItem { get; init; }

    /// <summary>The experience for one unit of each item that has a recipe, including the experience for all of its ingredients.</summary>
    public required IReadOnlyDictionary<ItemId, int> FullExpCostByItem { get; init; }

    /// <summary>The town's buildings and decorations that can use each skin.</summary>
    public required ILookup<ItemId, CitySlotData> SlotsBySkin { get; init; }

    /// <summary>The items that players can get for winning a round in the sorting yard.</summary>
    public required IReadOnlySet<ItemId> BlastItems { get; init; }

    /// <summary>The items that ships bring.</summary>
    public required IReadOnlySet<ItemId> CargoportItems { get; init; }

    /// <summary>The items that buildings can make at each level.</summary>
    public required ItemData[][] ProducibleItemsByLevel { get; init; }

    /// <summary>The production buildings that are available at each level, with the items that they can make at that level.</summary>
    public required (ProductionBuildingData Building, ItemData[] Items)[][] BuildingsByLevel { get; init; }

    /// <summary>The highest prosperity that the town can have at each level.</summary>
    public required int[] MaxProsperityByLevel { get; init; }

    public required CharacterData[] Characters { get; init; }

    /// <summary>The records that define the prices of currencies in diamonds, and how their amounts grow automatically.</summary>
    public required IStockExchangeCurrency[] CurrencyStockExchanges { get; init; }
}
