namespace Corvane;

/// <summary>An item that an order can ask for.</summary>
/// <param name="Item">The item.</param>
/// <param name="Source">The kind of production, such as fields or factories.</param>
/// <param name="Building">The building that produces the item, or null if it comes from elsewhere, such as an island.</param>
sealed record OrderCandidate(ItemData Item, ItemSource Source, ProductionBuildingData? Building);

/// <summary>The items from which those of one order are chosen.</summary>
sealed class OrderCandidates
{
    readonly List<OrderCandidate> _left = [];

    /// <param name="level">The player's level.</param>
    /// <param name="excluded">Items that must not be chosen.</param>
    public OrderCandidates(int level, IReadOnlyCollection<ItemData> excluded)
    {
        var map = ItemsMap.Instance;
        foreach (var item in map.AvailableForOrder(level).Where(item => !excluded.Contains(item)))
            if (map.GetSource(item.itemId) is { } source)
                _left.Add(new(item, source, map.GetProductionBuilding(item.itemId, out _)));
            else
                Logger.Current.LogWarning($"Unknown ItemSource for item {item.itemIdAsString}");
    }

    public List<OrderCandidate> FromSource(ItemSource source) => _left.FindAll(candidate => candidate.Source == source);

    public List<OrderCandidate> FromBuilding(ProductionBuildingData building) => _left.FindAll(candidate => Equals(candidate.Building, building));

    /// <summary>Removes a chosen item, so that it isn't chosen again.</summary>
    public void Remove(OrderCandidate chosen) => _left.Remove(chosen);
}
