using Corvane.Modules;

namespace Corvane;

// The items that exist for a player of a certain level, in the order of the configuration. Lists that join several sources contain one source after
// the other, and an item with two sources twice. Lists that depend on the player's own buildings are evaluated during enumeration.
public sealed partial class ItemsMapCalc
{
    /// <summary>Returns the items that have a recipe at this level, even if the player hasn't built the building for it.</summary>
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
