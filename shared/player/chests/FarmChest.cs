using Corvane.Modules;

namespace Corvane;

/// <summary>A chest with items that can be produced at the player's level, even if the player doesn't have the buildings for them.</summary>
public class FarmChest : DropTable
{
    public class SourceAmount
    {
        public ItemSource source;
        public int amount;
    }

    /// <summary>The number of random stacks in the chest.</summary>
    public int iterations;

    /// <summary>The sources from which random items can come, such as fields or trees, each with the amount per stack.</summary>
    public SourceAmount[] sources = [];

    /// <summary>The buildings whose products are never among the random items. The fixed rewards may contain them.</summary>
    public BuildingData[] exclude = [];

    /// <summary>The weights for the random choice of items, by the item's complexity. The first entry is for complexity 1.</summary>
    public int[] weights = [];

    public ItemStack[] fixedRewards = [];

    /// <summary>
    /// The stacks that the chest can contain at the player's level. Empty if no profile is loaded, or if
    /// <see cref="ItemsMap.IsBeingCreated"/> is true.
    /// </summary>
    public override IEnumerable<ItemStack> PossibleReward =>
        Profile.current is null || ItemsMap.IsBeingCreated ? [] : GetPossibleReward(Inventory.InstanceReadonly.level);

    public IEnumerable<ItemStack> GetPossibleReward(int level) => GetItems(level).Select(row => row.item).Concat(fixedRewards);

    /// <summary>Returns the random stacks that the chest can contain at a player level, with their weights.</summary>
    public IEnumerable<DropTableItem> GetItems(int level)
    {
        var map = ItemsMap.Instance;
        foreach (var item in map.GetProducibleItems(level))
        {
            if (item.complexity <= 0 || exclude.Contains(map.GetProductionBuilding(item.itemId, out _)))
                continue;
            if (map.GetSource(item.itemId) is not { } source)
                continue;
            int amount = Array.Find(sources, row => row.source == source)?.amount ?? 0;
            int weight = weights.At((int)item.complexity - 1);
            if (amount > 0 && weight > 0)
                yield return new() { weight = weight, item = ItemStack.Item(item, amount) };
        }
    }

    public override IEnumerable<ItemStack> Drop() => Drop(Inventory.InstanceReadonly.level);

    public IEnumerable<ItemStack> Drop(int level)
    {
        var items = GetItems(level).ToArray();
        if (items.Length == 0)
            return fixedRewards;

        var rolled = new ItemStackCollection();
        int sumWeight = 0;
        for (int i = 0; i < iterations; i++)
            rolled.Add(items.SelectItem(ref sumWeight));
        rolled.Add(fixedRewards);
        return rolled;
    }
}
