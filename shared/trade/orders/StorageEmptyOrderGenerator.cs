using Corvane.Modules;

namespace Corvane;

/// <summary>Generates small orders for crops while the barn has much free space: at least as much as its next upgrade would add.</summary>
/// <remarks>An order asks for the same amount of two crops: one that grows quickly and, if possible, one that takes longer.</remarks>
public class StorageEmptyOrderGenerator : StorageOrderGenerator
{
    /// <summary>Two divisors, not a range. The amount of each crop is between the number of fields / min and the barn's free space / max.</summary>
    /// <remarks>With 1 and 8, for example, a player with 10 fields and room for 160 items gets orders for 10 to 19 of each crop.</remarks>
    public RangeInt OrderAmountValueRange;

    /// <summary>A crop counts as quick if it grows in fewer hours than this, and as slow otherwise.</summary>
    public int FirstItemMaxDuration;

    /// <summary>A divisor. The player's level divided by it is the limit for slow crops, in hours: with 8, they take less than 4 hours at level 32.</summary>
    public int SecondItemMaxDurationValue;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.StorageEmpty;

    /// <summary>Returns whether the barn is too full for these orders: it has less free space than the next upgrade would add.</summary>
    protected override bool CheckStorageLimits(int actualStorageLimit, int deltaLimit)
    {
        int freeSpace = actualStorageLimit - Inventory.InstanceReadonly.storage;
        return freeSpace < deltaLimit;
    }

    protected override ItemStack[]? GenerateRequired()
    {
        // The amount must be drawn before the items, because client and server have to use the random numbers in the same order.
        int amount = DrawAmount();
        return CropSupply.StacksOf(DrawCrops(), amount);
    }

    /// <summary>Draws the amount of each crop. Players with more fields and more free space get larger orders.</summary>
    int DrawAmount()
    {
        int fieldDivisor = OrderAmountValueRange.min, spaceDivisor = OrderAmountValueRange.max;
        int fields = CropSupply.CountFields();
        // A single field allows an amount of 1, whatever the divisor is.
        int min = fields > 1 ? IntMath.Divide(fields, fieldDivisor) : fields;
        int max = Math.Max(min, IntMath.Divide(CropSupply.FreeRoom, spaceDivisor));
        return Math.Max(1, RNG.Instance.Range(min, max));
    }

    /// <summary>Draws a quick crop and a slow one. If no slow crop is available, draws two quick ones.</summary>
    IEnumerable<ItemData> DrawCrops()
    {
        int hoursAtLevel = IntMath.Divide(Inventory.InstanceReadonly.level, SecondItemMaxDurationValue);
        int slowLimit = Math.Max(FirstItemMaxDuration + 1, hoursAtLevel); // Leaves at least one hour for slow crops, even at low levels.
        var crops = CropSupply.GetCrops();
        var quick = ShuffleCrops(hours => hours < FirstItemMaxDuration);
        var slow = ShuffleCrops(hours => hours >= FirstItemMaxDuration && hours < slowLimit);
        return slow.Count == 0 ? quick.Take(2) : quick.Take(1).Concat(slow.Take(1));

        IList<ItemData> ShuffleCrops(Func<int, bool> accepts) =>
            CropSupply.ItemsOf(crops.Where(crop => accepts(HoursOf(crop)))).ToList().Shuffle();
    }

    /// <summary>Returns the growing time of a crop in whole hours. <c>H</c> leaves out whole days, but no crop takes that long.</summary>
    static int HoursOf(RecipeData crop) => Recipes.InstanceReadonly.GetDuration(crop, Timestamp.Null).H;
}
