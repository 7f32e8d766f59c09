using Corvane.Modules;

namespace Corvane;

// The items that exist for a player of a certain level, in the order of the configuration: first by their source, then for those who ask for items or sell
// them. Most lists come from tables that never change. Those that depend on the player's buildings or planes are evaluated during enumeration.
public sealed partial class ItemsMapCalc
{
    /// <summary>Returns the items that have a recipe at this level, even if the player hasn't built the building for it.</summary>
    public ItemData[] GetProducibleItems(int level) => AtLevel(_tables.ProducibleItemsByLevel, level);

    /// <summary>Returns the production buildings that are available at a player level, each with the items that it can produce at that level.</summary>
    public (ProductionBuildingData Building, ItemData[] Items)[] GetProductionBuildings(int level) => AtLevel(_tables.BuildingsByLevel, level);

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

    // The following lists join several sources. An item with two of these sources is in the list twice, so random choices prefer it.

    /// <summary>Returns the items that orders can ask for at the given player level.</summary>
    public IEnumerable<ItemData> AvailableForOrder(int level) =>
        GetProducibleItems(level).Concat(GetHydroplaneItems(level)).Where(HasComplexity);

    /// <summary>Returns the items that the market's ordinary offers can sell at the given player level.</summary>
    public IEnumerable<ItemData> AvailableForMarket(int level) =>
        GetProducibleItems(level).Concat(GetManufactureItems(level)).Concat(GetHydroplaneItems(level)).Where(HasComplexity);

    /// <summary>Returns the items that ships can ask for: only those that the player's buildings and planes can already deliver.</summary>
    public IEnumerable<ItemData> AvailableForPort(int level) =>
        AvailableInBuiltBuildings(level).Concat(GetHydroplaneItems(level)).Where(item => HasComplexity(item) && CanDeliver(item));

    /// <summary>Returns the items that the architecture bureau can ask for, the same as <see cref="AvailableForPort"/>.</summary>
    public IEnumerable<ItemData> AvailableForBureau(int level) => AvailableForPort(level);

    /// <summary>Whether the player's buildings and planes can already deliver the item.</summary>
    /// <remarks>
    /// Chocolate, for example, is made of milk, cocoa and sugar, and sugar is made of beets. So the player needs buildings for chocolate, milk, sugar and
    /// beets, and an island with cocoa.
    /// </remarks>
    bool CanDeliver(ItemData item)
    {
        // Only islands that the player has bought count here. The goods of those that are available from the start can only be ingredients.
        if (Hydroplanes.InstanceReadonly.CanGet(item))
            return true;
        var product = ItemStack.Item(item, 1);
        return GetComponents(product).Prepend(product).All(part => HasBuildingFor(part.item!) && HasIslandsFor(part.itemId));
    }

    static bool HasBuildingFor(ItemData product) => Recipes.InstanceReadonly.CanCreate(product);

    /// <summary>Whether planes can bring all direct ingredients of a product that come from islands.</summary>
    bool HasIslandsFor(ItemId product)
    {
        var ingredients = GetRecipe(product)?.cost ?? [];
        return ingredients.All(cost => GetSource(cost.itemId) != ItemSource.Hydroplane || Hydroplanes.InstanceReadonly.CanFetch(cost.item!));
    }

    /// <summary>Returns the row of a table for a player level. Levels beyond the end of the table have the last row.</summary>
    static T[] AtLevel<T>(T[][] rows, int level) => rows.GetClamped(level - 1) ?? [];

    static ItemData Item(ItemId id) => GameData.As<ItemData>(id, throwOnNotFound: true)!;

    /// <summary>Whether generated orders and offers may contain the item. Items without complexity are left out.</summary>
    static bool HasComplexity(ItemData item) => item.complexity > 0;
}
