using Corvane.Modules;

namespace Corvane;

// How many units of its items an order asks for.
public partial class DefaultOrderGenerator
{
    /// <summary>Returns the items and amounts of a new order for the current player.</summary>
    /// <param name="hardcore">Whether to generate a harder order, for the <see cref="HardcoreOrderGenerator"/>.</param>
    public ItemStack[] GenerateRequired(bool hardcore)
    {
        int level = Inventory.InstanceReadonly.level;
        var items = GetItems(level, out var totalComplexity, hardcore: hardcore);
        int amount = GetAmount(items, totalComplexity, level, hardcore); // Can also remove items from the list.
        return [.. items.Select(item => ItemStack.Item(item, amount))];
    }

    /// <summary>Returns the amount of each item for a new order. The order's complexity is random, up to a maximum that depends on the level.</summary>
    /// <param name="items">
    /// The order's items. Ordinary orders with at least <see cref="minSingleStackCount"/> items ask for one unit of each. If such an order is too
    /// complex, this method removes items from the list.
    /// </param>
    /// <param name="totalComplexity">The complexity of one unit of each item, added up.</param>
    /// <param name="level">The player's level.</param>
    /// <param name="hardcore">Whether this is a hard order.</param>
    public int GetAmount(List<ItemData> items, Fix64 totalComplexity, int level, bool hardcore)
    {
        var (minFactor, maxFactor) = hardcore ? OrderBoardConfig.Instance.hardcoreGenerator.GetComplexityFactors() : (1, 1);
        // The order's complexity should be near the target, and must stay below the cap.
        var cap = (Fix64)OrderBoardConfig.Instance.GetMaxComplexity(level) * (Fix64)maxFactor;
        var share = Fix64.Min((Fix64)targetComplexityFactor * (Fix64)minFactor, Fix64.One);
        var target = RNG.Instance.Range(share * cap, cap);

        if (hardcore || items.Count < minSingleStackCount)
            return FindSharedAmount(totalComplexity, target, cap);
        DropItems(items, totalComplexity, target, cap);
        return 1;
    }

    /// <summary>Returns how many units of each item bring the order's complexity nearest to the target, but keep it below the maximum.</summary>
    /// <returns>At least 1, even if one unit of each item exceeds the maximum.</returns>
    static int FindSharedAmount(Fix64 total, Fix64 target, Fix64 cap)
    {
        if (total <= Fix64.Zero)
            return 1; // Items that take no effort would never reach the target.
        int amount = 0;
        var best = Fix64.MaxValue;
        while (true)
        {
            var complexity = total * (amount + 1);
            var distance = Fix64.Abs(target - complexity);
            if (complexity >= cap || distance > best)
                return Math.Max(1, amount);
            best = distance;
            amount++;
        }
    }

    /// <summary>Removes items until the order isn't too complex, each time the one whose removal brings the complexity nearest to the target.</summary>
    static void DropItems(List<ItemData> items, Fix64 total, Fix64 target, Fix64 cap)
    {
        while (total > cap && items.Count > 1)
        {
            var dropped = items.MinBy(item => Fix64.Abs(total - (Fix64)item.complexity - target))!;
            items.Remove(dropped);
            total -= (Fix64)dropped.complexity;
        }
    }
}
