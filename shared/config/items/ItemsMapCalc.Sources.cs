using Corvane.Modules;

namespace Corvane;

// Where each item comes from, and whether the player can already get it. Cocoa, for example, comes from an island. It is available from the island's level, but
// only if the town has the pier for the planes. So an item needs a player level (GetLevel) and sometimes a building for its feature (FindNeededFeature).
//
// Compasses and tickets are rewards of many features, so they usually have no source. The feature in which players spend them decides instead (FindUse).
public sealed partial class ItemsMapCalc
{
    /// <summary>Returns where the item comes from, or null for items that only orders, quests and the like give.</summary>
    public ItemSource? GetSource(ItemId item) => FindSource(item)?.Source;

    /// <summary>Whether ships bring the item. <see cref="GetSource"/> doesn't show this if the item also has another source.</summary>
    public bool ComesByShip(ItemId item) => _tables.CargoportItems.Contains(item);

    /// <summary>Returns the player level from which the item is available, or 0 if the item has neither a source nor a use that requires a level.</summary>
    public int GetLevel(ItemId item) => FindSource(item)?.Level ?? FindUse(item)?.Level ?? 0;

    /// <summary>Whether a player of this level can already get the item, so that an order, for example, may ask for it.</summary>
    /// <remarks>Also true if neither a source nor a use of the item is known, because rewards can contain it at any level. The same applies to coins.</remarks>
    public bool IsAvailable(ItemId item, int level) => GetLevel(item) <= level && FindNeededFeature(item)?.GetRequirement() is null;

    public bool IsAvailable(IEnumerable<ItemStack> stacks, int level) => stacks.All(stack => IsAvailable(stack.itemId, level));

    /// <summary>Whether all of the items are available at the player's current level.</summary>
    public bool IsAvailable(IEnumerable<ItemStack> stacks) => IsAvailable(stacks, Inventory.InstanceReadonly.level);

    /// <summary>Returns the source of the item, and the player level from which it gives the item. Null if the item has no source.</summary>
    /// <remarks>If an item has several sources, the first one in this order counts, even if another one needs a lower level.</remarks>
    (ItemSource Source, int Level)? FindSource(ItemId item)
    {
        if (GetRecipe(item) is { } recipe)
            return (recipe.ItemSource, recipe.level);
        if (GetManufactureBuilding(item) is { } mill)
            return (ItemSource.Manufacture, mill.Level);
        if (_tables.BlastItems.Contains(item))
            return (ItemSource.Blast, BlastData.Instance.Level);
        if (_tables.IslandByItem.TryGetValue(item, out var island))
            return (ItemSource.Hydroplane, island.requiredLevel);
        if (ComesByShip(item))
            return (ItemSource.Cargoport, CargoportConfig.Instance.Level);
        return null;
    }

    /// <summary>Returns the feature whose building must stand in the town before the item is available, or null if the level is enough.</summary>
    /// <remarks>
    /// The sorting yard (BlastData) and the planes give nothing before their building stands. Their items need it even if a recipe makes them, too. Items that
    /// only ships bring need just the level of the port, not the port itself.
    /// </remarks>
    IHasPrerequisites? FindNeededFeature(ItemId item)
    {
        if (_tables.BlastItems.Contains(item))
            return BlastData.Instance;
        if (_tables.IslandByItem.ContainsKey(item))
            return HydroplaneData.Instance;
        return FindUse(item)?.Feature;
    }

    /// <summary>Returns the feature in which the player spends a compass or a ticket, and the level of the feature. Null for other items.</summary>
    static (IHasPrerequisites Feature, int Level)? FindUse(ItemId item)
    {
        var bureau = ArchitectureBureauData.Instance;
        if (bureau.HasItem(item))
            return (bureau, bureau.Level);
        if (item == BlastData.EnergyTicketId)
            return (BlastData.Instance, BlastData.Instance.Level);
        var port = CargoportConfig.Instance;
        if (item == port.Ticket.itemId)
            return (port, port.Level);
        return null;
    }
}
