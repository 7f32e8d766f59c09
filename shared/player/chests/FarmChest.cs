using Corvane.Modules;

namespace Corvane;

/// <summary>Gives what the player's farm can make.</summary>
public class FarmChest : DropTable
{
    public class SourceAmount
    {
        public ItemSource source;
        public int amount;
    }

    /// <summary>Items picked at each opening.</summary>
    public int iterations;

    /// <summary>How much of an item comes out, by where it is made.</summary>
    public SourceAmount[] sources = [];

    /// <summary>Buildings whose goods never come out.</summary>
    public BuildingData[] exclude = [];

    /// <summary>By an item's whole complexity; the first entry is for 1.</summary>
    public int[] weights = [];

    public ItemStack[] fixedRewards = [];

    /// <summary>Nothing without a player, nor for the item-economy map, which the chest itself has to ask.</summary>
    public override IEnumerable<ItemStack> PossibleReward =>
        Profile.current is null || ItemsMap.IsBeingMade ? [] : GetPossibleReward(Inventory.InstanceReadonly.level);

    public IEnumerable<ItemStack> GetPossibleReward(int level) => GetItems(level).Select(row => row.item).Concat(fixedRewards);

    /// <summary>What may come out at a player level.</summary>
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
