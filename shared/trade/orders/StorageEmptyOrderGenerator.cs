using Corvane.Modules;

namespace Corvane;

/// <summary>Generates small orders while the barn has free space.</summary>
public class StorageEmptyOrderGenerator : StorageOrderGenerator
{
    /// <summary>Determines the range of the amount: the number of fields is divided by the minimum, the free space by the maximum.</summary>
    public RangeInt OrderAmountValueRange;

    /// <summary>The first item grows in less than this number of hours.</summary>
    public int FirstItemMaxDuration;

    /// <summary>The player's level is divided by this number to get the maximum hours that the second item grows.</summary>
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

    /// <summary>Returns the hours of a crop's duration without whole days: 26 hours count as 2.</summary>
    static int HoursOf(RecipeData crop) => Recipes.InstanceReadonly.GetDuration(crop, Timestamp.Null).H;
}
