using Corvane.Modules;

namespace Corvane;

// Determines which buildings produce the items of orders, and how busy these buildings are.
public partial class DefaultOrderGenerator
{
    /// <summary>Returns the production buildings available at a player level, the least busy ones first.</summary>
    public static IEnumerable<ProductionBuildingData> GetProductionBuildings(int level)
    {
        var map = ItemsMap.Instance;
        // How many units of each building's products orders and ships ask for.
        var load = new OrderedDictionary<ProductionBuildingData, int>();
        foreach (var stack in Orderboard.InstanceReadonly.Required.Concat(Cargoport.InstanceReadonly.Required).Group())
            if (map.GetProductionBuilding(stack.itemId, out _) is { } building)
                load[building] = load.GetValueOrDefault(building) + stack.amount;
        foreach (var building in map.AvailableProductionBuildings(level))
            load.TryAdd(building, 0);
        return load.OrderBy(entry => entry.Value).Select(entry => entry.Key);
    }

    /// <summary>Returns the kind of production that an item comes from, or null if no recipe produces it. Not used at present.</summary>
    public static ItemSource? GetSource(ItemData item) => ItemsMap.Instance.GetRecipes(item.itemId)?.ItemSource;
}
