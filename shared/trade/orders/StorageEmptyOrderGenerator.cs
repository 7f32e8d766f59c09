using Corvane.Modules;
using static Corvane.CropSupply;

namespace Corvane;

/// <summary>Generates small orders while the barn has at least as much free space as its next upgrade would add.</summary>
/// <remarks>An order asks for the same amount of two crops: one that grows quickly and, if possible, one that takes longer.</remarks>
public class StorageEmptyOrderGenerator : StorageOrderGenerator
{
    /// <summary>Divisors that set the range of each item's amount: from the number of fields / min to the barn's free space / max.</summary>
    /// <remarks>Example: with 1 and 8, a player with 10 fields and room for 160 items gets orders for 10 to 19 of each item.</remarks>
    public RangeInt OrderAmountValueRange;

    /// <summary>The growing time in hours below which a crop counts as quick.</summary>
    public int FirstItemMaxDuration;

    /// <summary>The player's level divided by this number is the growing time in hours below which the order can ask for a slow crop.</summary>
    public int SecondItemMaxDurationValue;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.StorageEmpty;

    /// <summary>Returns whether the barn is too full for these orders.</summary>
    protected override bool CheckStorageLimits(int actualStorageLimit, int deltaLimit)
    {
        int freeSpace = actualStorageLimit - Inventory.InstanceReadonly.storage;
        return freeSpace < deltaLimit;
    }

    protected override ItemStack[]? GenerateRequired()
    {
        // The amount must be drawn before the items, because client and server have to use the random numbers in the same order.
        int amount = DrawAmount();
        return StacksOf(DrawItems(), amount);
    }

    /// <summary>Draws the amount of each item. Players with more fields and more free space get larger orders.</summary>
    int DrawAmount()
    {
        int fields = CountFields();
        // A single field allows an amount of 1, whatever the divisor is.
        int min = fields > 1 ? IntMath.Divide(fields, OrderAmountValueRange.min) : fields;
        int max = Math.Max(min, IntMath.Divide(FreeRoom, OrderAmountValueRange.max));
        return Math.Max(1, RNG.Instance.Range(min, max));
    }

    /// <summary>Draws a quick crop and a slow one. If no slow crop is available, draws two quick ones.</summary>
    IEnumerable<ItemData> DrawItems()
    {
        // The range for slow crops includes at least one hour, even at low levels.
        int longest = Math.Max(FirstItemMaxDuration + 1, IntMath.Divide(Inventory.InstanceReadonly.level, SecondItemMaxDurationValue));
        var crops = GetCrops();
        var quick = ItemsOf(crops.Where(crop => HoursOf(crop) < FirstItemMaxDuration)).ToList().Shuffle();
        var slow = ItemsOf(crops.Where(crop => HoursOf(crop) >= FirstItemMaxDuration && HoursOf(crop) < longest)).ToList().Shuffle();
        return slow.Count == 0 ? quick.Take(2) : quick.Take(1).Concat(slow.Take(1));
    }

    /// <summary>Returns the growing time of a crop in hours, without whole days. All crops take less than a day.</summary>
    static int HoursOf(RecipeData crop) => Recipes.InstanceReadonly.GetDuration(crop, Timestamp.Null).H;
}
