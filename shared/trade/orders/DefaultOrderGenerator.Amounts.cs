using Corvane.Modules;

namespace Corvane;

// Determines how many units of its items an order asks for.
public partial class DefaultOrderGenerator
{
    /// <summary>Ordinary orders with at least this many different items ask for only one unit of each. Hard orders can ask for more.</summary>
    public int minSingleStackCount = 3;

    /// <summary>The lower end of the range from which an order's complexity is drawn, as a share of the maximum at the player's level.</summary>
    public float targetComplexityFactor = 0.3f;

    /// <summary>Returns the items and amounts of a new order for the current player.</summary>
    /// <param name="hardcore">Whether to generate a harder order, for the <see cref="HardcoreOrderGenerator"/>.</param>
    public ItemStack[] GenerateRequired(bool hardcore)
    {
        int level = Inventory.InstanceReadonly.level;
        var items = GetItems(level, out var totalComplexity, hardcore: hardcore);
        // Also removes items from the list if the order would be too complex.
        int amount = GetAmount(items, totalComplexity, level, hardcore);
        return [.. items.Select(item => ItemStack.Item(item, amount))];
    }

    /// <summary>Returns how many units of each item an order asks for, so that its complexity fits the player's level.</summary>
    /// <remarks>
    /// Ordinary orders with at least <see cref="minSingleStackCount"/> items ask for one unit of each. If such an order is too complex, this method removes
    /// items from the list. All other orders keep their items.
    /// </remarks>
    /// <param name="items">The order's items.</param>
    /// <param name="totalComplexity">The complexity of one unit of each item, added up.</param>
    /// <param name="level">The player's level.</param>
    /// <param name="hardcore">Whether this is a hard order.</param>
    public int GetAmount(List<ItemData> items, Fix64 totalComplexity, int level, bool hardcore)
    {
        var (target, maximum) = DrawComplexity(level, hardcore);
        if (hardcore || items.Count < minSingleStackCount)
            return FindSharedAmount(totalComplexity, target, maximum);
        DropItems(items, totalComplexity, target, maximum);
        return 1;
    }

    /// <summary>Draws the complexity that a new order should have.</summary>
    /// <remarks>With a maximum of 20 and a <see cref="targetComplexityFactor"/> of 0.3, the target is between 6 and 20.</remarks>
    (Fix64 Target, Fix64 Maximum) DrawComplexity(int level, bool hardcore)
    {
        var (targetFactor, maximumFactor) = hardcore ? OrderBoardConfig.Instance.hardcoreGenerator.GetComplexityFactors() : (1, 1);
        var maximum = (Fix64)OrderBoardConfig.Instance.GetMaxComplexity(level) * (Fix64)maximumFactor;
        var lowestShare = Fix64.Min((Fix64)targetComplexityFactor * (Fix64)targetFactor, Fix64.One);
        return (RNG.Instance.Range(lowestShare * maximum, maximum), maximum);
    }

    /// <summary>Returns how many units of each item bring the order's complexity nearest to the target, but keep it below the maximum.</summary>
    /// <returns>At least 1, even if one unit of each item exceeds the maximum.</returns>
    /// <example>With a total of 7 and a target of 20, the order asks for three units of each item. Its complexity is then 21.</example>
    static int FindSharedAmount(Fix64 total, Fix64 target, Fix64 maximum)
    {
        if (total <= Fix64.Zero)
            return 1; // Items that take no effort would never reach the maximum.
        int amount = 1;
        while (total * (amount + 1) < maximum && DistanceOf(amount + 1) <= DistanceOf(amount))
            amount++;
        return amount;

        Fix64 DistanceOf(int units) => Fix64.Abs(target - total * units);
    }

    /// <summary>Removes items until the order isn't too complex, each time the one whose removal brings the complexity nearest to the target.</summary>
    static void DropItems(List<ItemData> items, Fix64 total, Fix64 target, Fix64 maximum)
    {
        while (total > maximum && items.Count > 1)
        {
            var dropped = items.MinBy(item => Fix64.Abs(total - (Fix64)item.complexity - target))!;
            items.Remove(dropped);
            total -= (Fix64)dropped.complexity;
        }
    }
}
