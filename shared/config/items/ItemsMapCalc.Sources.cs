using Corvane.Modules;

namespace Corvane;

// Where each item comes from, and what the player needs to obtain it: a level, and sometimes a feature that must be unlocked.
public sealed partial class ItemsMapCalc
{
    /// <summary>Returns where the item comes from, or null for items that only orders, quests and the like give.</summary>
    public ItemSource? GetSource(ItemId item) => FindSource(item)?.Source;

    /// <summary>Whether ships bring the item. <see cref="GetSource"/> doesn't show this if the item also has another source.</summary>
    public bool ComesByShip(ItemId item) => _tables.CargoportItems.Contains(item);

    /// <summary>Returns the player level that the item requires. 0 if none is known, for example because the item has no source.</summary>
    public int GetLevel(ItemId item) => FindSource(item)?.Level ?? FindUse(item)?.Level ?? 0;

    /// <summary>Whether the item counts as available: the level is high enough, and the feature that the item needs is unlocked.</summary>
    public bool IsAvailable(ItemId item, int level) => GetLevel(item) <= level && FindNeededFeature(item)?.GetRequirement() is null;

    public bool IsAvailable(IEnumerable<ItemStack> stacks, int level) => stacks.All(stack => IsAvailable(stack.itemId, level));

    /// <summary>Whether all of the items count as available at the player's current level.</summary>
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
        return ComesByShip(item) ? (ItemSource.Cargoport, CargoportConfig.Instance.Level) : null;
    }

    /// <summary>Returns the feature that must be unlocked before the item counts as available, or null if the level is enough.</summary>
    /// <remarks>
    /// Items from the sorting yard and from islands need their feature even if a building can also make them. Items that only ships bring need just the
    /// level of the port, not the port itself.
    /// </remarks>
    IHasPrerequisites? FindNeededFeature(ItemId item)
    {
        if (_tables.BlastItems.Contains(item))
            return BlastData.Instance;
        return _tables.IslandByItem.ContainsKey(item) ? HydroplaneData.Instance : FindUse(item)?.Feature;
    }

    /// <summary>Returns the feature in which the player spends a compass or a ticket, and its level. Null for other items.</summary>
    /// <remarks>Rewards of many features contain these items, so they usually have no source. They are available together with this feature.</remarks>
    static (IHasPrerequisites Feature, int Level)? FindUse(ItemId item)
    {
        var bureau = ArchitectureBureauData.Instance;
        if (bureau.HasItem(item))
            return (bureau, bureau.Level);
        if (item == BlastData.EnergyTicketId)
            return (BlastData.Instance, BlastData.Instance.Level);
        var port = CargoportConfig.Instance;
        return item == port.Ticket.itemId ? (port, port.Level) : null;
    }
}
