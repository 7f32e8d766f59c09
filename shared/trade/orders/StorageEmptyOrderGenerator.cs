using Corvane.Modules;
using static Corvane.CropSupply;

namespace Corvane;

/// <summary>Generates small orders while the barn has at least as much free space as its next upgrade would add.</summary>
public class StorageEmptyOrderGenerator : StorageOrderGenerator
{
    /// <summary>Divisors that set the range of each item's amount: from the number of fields / min to the barn's free space / max.</summary>
    public RangeInt OrderAmountValueRange;

    /// <summary>The growing time in hours below which a crop can be the first item of the order.</summary>
    public int FirstItemMaxDuration;

    /// <summary>The player's level divided by this number is the maximum growing time of the second item, in hours.</summary>
    public int SecondItemMaxDurationValue;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.StorageEmpty;

    protected override bool CheckStorageLimits(int actualStorageLimit, int deltaLimit) =>
        actualStorageLimit - Inventory.InstanceReadonly.storage < deltaLimit;

    protected override ItemStack[]? GenerateRequired()
    {
        var crops = GetCrops();
        int fields = CountFields();
        int low = fields > 1 ? IntMath.Divide(fields, OrderAmountValueRange.min) : fields;
        int high = Math.Max(low, IntMath.Divide(FreeRoom, OrderAmountValueRange.max));
        int amount = Math.Max(1, RNG.Instance.Range(low, high));

        int longest = Math.Max(FirstItemMaxDuration + 1, IntMath.Divide(Inventory.InstanceReadonly.level, SecondItemMaxDurationValue));
        var first = ItemsOf(crops.Where(crop => HoursOf(crop) < FirstItemMaxDuration)).ToList();
        var second = ItemsOf(crops.Where(crop => HoursOf(crop) >= FirstItemMaxDuration && HoursOf(crop) < longest)).ToList();
        first.Shuffle();
        return StacksOf(second.Count == 0 ? first.Take(2) : first.Take(1).Concat(second.Shuffle().Take(1)), amount);
    }

    /// <summary>Returns the growing time of a crop in hours. The result is only correct for crops that take less than a day.</summary>
    static int HoursOf(RecipeData crop) => Recipes.InstanceReadonly.GetDuration(crop, Timestamp.Null).H;
}
