using Corvane.Modules;

namespace Corvane;

/// <summary>Small orders while the barn has room.</summary>
public class StorageEmptyOrderGenerator : StorageOrderGenerator
{
    /// <summary>The lower end divides the number of fields, the upper one the free room.</summary>
    public RangeInt OrderAmountValueRange;

    /// <summary>Hours: the first item grows in less.</summary>
    public int FirstItemMaxDuration;

    /// <summary>Player levels for each hour that the second item may grow.</summary>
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

    /// <summary>Within the day: a crop of 26 hours counts as one of 2.</summary>
    static int HoursOf(RecipeData crop) => Recipes.InstanceReadonly.GetDuration(crop, Timestamp.Null).H;
}
