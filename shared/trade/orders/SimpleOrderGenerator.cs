using Corvane.Modules;

namespace Corvane;

/// <summary>Generates easy orders from a fixed list of items. The board contains at most one at a time.</summary>
public class SimpleOrderGenerator : OrderBoardGenerator
{
    /// <summary>The player levels at which the board has such orders.</summary>
    public RangeInt levelRange;

    /// <summary>The number of different items in an order.</summary>
    public RangeInt stackCountRange;

    /// <summary>The amount of each item.</summary>
    public RangeInt itemCountRange;

    public ItemData[] allowedItems = [];

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Simple;

    public override Order? TryGenerateOrder(Orderboard board)
    {
        int level = Inventory.InstanceReadonly.level;
        if (level < levelRange.min || level > levelRange.max || board.orders.Any(order => order is not null && IsSimple(order)))
            return null;

        // Orders with fewer items ask for more of each.
        int count = RNG.Instance.Range(stackCountRange.min, stackCountRange.max + 1);
        int missingItems = stackCountRange.max - count;
        int amount = Math.Max(itemCountRange.min, Math.Min(itemCountRange.min + missingItems, itemCountRange.max));
        if (count == 0 || amount == 0 || allowedItems.Length == 0)
        {
            Logger.Current.LogError($"Invalid settings for simple order: stackCount {count}, itemCount {amount}, allowedItems {allowedItems.Length}");
            return null;
        }
        return MakeOrder(DrawItems(count), amount);
    }

    /// <summary>Whether the order is easy: it comes from this generator, or another one happens to ask only for items from the list.</summary>
    public bool IsSimple(Order order) => order.simple || order.required.All(stack => allowedItems.Contains(stack.item));

    /// <summary>Chooses different items. If there are too few, which is a mistake in the settings, the first one takes the place of the missing ones.</summary>
    List<ItemData> DrawItems(int count)
    {
        var pool = allowedItems.Distinct().ToList();
        var items = new List<ItemData>();
        while (items.Count < count)
        {
            if (pool.Count == 0)
            {
                Logger.Current.LogError($"Not enough items for simple order: stackCount {count}, allowedItems {allowedItems.Length}");
                items.Add(allowedItems[0]);
                continue;
            }
            int index = RNG.Instance.Range(0, pool.Count);
            items.Add(pool[index]);
            pool.RemoveAt(index);
        }
        return items;
    }

    static Order MakeOrder(List<ItemData> items, int amount)
    {
        var recipes = Recipes.InstanceReadonly;
        return new()
        {
            required = [.. items.Select(item => ItemStack.Item(item, amount))],
            award = OrderAwardGenerator.GenerateAward(
                amount * items.Sum(recipes.GetMoneyCount), amount * items.Sum(recipes.GetExpCount), OrderBoardConfig.Instance.defaultGenerator),
            simple = true,
        };
    }
}
