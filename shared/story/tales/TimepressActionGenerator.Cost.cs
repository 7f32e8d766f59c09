using Corvane.Modules;

namespace Corvane;

// Chooses the cost of a timed action: an amount of one item that can be produced at the player's level. Items that the player has never had are more likely.
// Client and server must choose the same one. So each choice uses exactly one random number, whatever items there are.
public partial class TimepressActionGenerator
{
    /// <summary>Timed actions cost goods that the player could already produce this many levels ago, if there are any.</summary>
    public int maxLevelDiff = 2;

    /// <summary>The weight of an item in the random choice if the player has had it before.</summary>
    public int defaultItemWeight = 1;

    /// <summary>How many times more likely an item is chosen if the player has never had it.</summary>
    public int absentItemWeightScaler = 2;

    public int AbsentItemWeight => defaultItemWeight * absentItemWeightScaler;

    /// <summary>The player level whose goods timed actions cost. Can be below 1, which counts as level 1.</summary>
    int TargetLevel => Inventory.InstanceReadonly.level - maxLevelDiff;

    /// <summary>Chooses an item at random, and calculates the amount of it that an action costs.</summary>
    /// <param name="actionComplexity">The value of the cost. The amount is this number, divided by the complexity of the chosen item.</param>
    public ItemStack GenerateCost(int actionComplexity)
    {
        var item = DrawItem();
        float itemComplexity = item.complexity > 0 ? item.complexity : 1;
        // A single division and rounding up give the same result on every computer.
        int amount = IntMath.Truncate(MathF.Ceiling(actionComplexity / itemComplexity));
        return ItemStack.Item(item, amount);
    }

    ItemData DrawItem()
    {
        var candidates = ExcludeUsed(GetProducts());
        return Array.ConvertAll(candidates, item => new ItemWeight { item = item, weight = GetWeight(item) }).SelectItem()!;
    }

    int GetWeight(ItemData item)
    {
        bool hasEverOwned = Inventory.InstanceReadonly.items.ContainsKey(item); // Items that are used up stay in the collection.
        return hasEverOwned ? defaultItemWeight : AbsentItemWeight;
    }

    /// <summary>Returns the items that an action can cost: goods, unless the player can't produce any yet.</summary>
    ItemData[] GetProducts()
    {
        var earlierGoods = GetGoods(ItemsMap.Instance.GetProducibleItems(TargetLevel));
        if (earlierGoods.Length > 0)
            return earlierGoods;
        // The player is a beginner, and couldn't produce any goods at that level.
        var products = ItemsMap.Instance.GetProducibleItems(Inventory.InstanceReadonly.level);
        var goods = GetGoods(products);
        return goods.Length > 0 ? goods : products;
    }

    static ItemData[] GetGoods(ItemData[] items) => Array.FindAll(items, item => item.category == ItemData.Category.Goods);

    /// <summary>Leaves out the items that other timed actions cost, so that the costs differ. If all are in use, leaves out only the most used ones.</summary>
    static ItemData[] ExcludeUsed(ItemData[] items)
    {
        var uses = Tales.InstanceReadonly.ActiveTimepressActions.SelectMany(action => action.cost ?? []).CountBy(stack => stack.itemId).ToDictionary();
        var unused = Array.FindAll(items, item => !uses.ContainsKey(item.itemId));
        if (unused.Length > 0)
            return unused;
        // Every item is in use, so each of them has an entry.
        int most = uses.Values.Max();
        var lessUsed = Array.FindAll(items, item => uses[item.itemId] < most);
        return lessUsed.Length > 0 ? lessUsed : items;
    }

    sealed class ItemWeight : WeightedItem<ItemData>;
}
