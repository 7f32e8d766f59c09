using Corvane.Modules;
using static Corvane.CropSupply;

namespace Corvane;

/// <summary>Generates large orders while the barn has less free space than its next upgrade would add.</summary>
public class StorageFullOrderGenerator : StorageOrderGenerator
{
    /// <summary>The range for the number of different items. The maximum is exclusive.</summary>
    public RangeInt ContainersRange;

    /// <summary>The range of a random number that is added to the barn's free space to get the order's total amount. The maximum is exclusive.</summary>
    public RangeInt AddAmountRange;

    /// <summary>A crop counts as quick if it grows in fewer hours than the player's level divided by this number.</summary>
    public int DurationCheckValue;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.StorageFull;

    protected override bool CheckStorageLimits(int actualStorageLimit, int deltaLimit) =>
        actualStorageLimit - Inventory.InstanceReadonly.storage >= deltaLimit;

    protected override ItemStack[]? GenerateRequired()
    {
        var crops = GetCrops();
        int free = FreeRoom;
        int total = RNG.Instance.Range(AddAmountRange.min + free, AddAmountRange.max + free);
        bool fewFields = CountFields() < total;

        var early = ItemsOf(crops).Take(ContainersRange.max - 1).ToList();
        var quick = ItemsOf(crops.Where(IsQuick)).ToList();
        int count = Math.Min(RNG.Instance.Range(ContainersRange), (fewFields ? early : quick).Count);
        if (count < 1)
            return null;

        int amount = (int)Fix64.Ceiling((Fix64)total / count);
        return StacksOf(fewFields ? early.Shuffle().Take(count) : DrawQuick(early, quick, count), amount);
    }

    /// <summary>Chooses one crop that is available early in the game, and others that grow quickly. A single crop is always a quick one.</summary>
    static IEnumerable<ItemData> DrawQuick(List<ItemData> early, List<ItemData> quick, int count)
    {
        if (count < 2)
            return quick.Shuffle().Take(count);
        var first = early.Shuffle()[0];
        return quick.Shuffle().Where(item => !item.Equals(first)).Take(count - 1).Prepend(first);
    }

    bool IsQuick(RecipeData recipe)
    {
        int longest = DurationCheckValue == 0 ? 0 : (int)((Fix64)Inventory.InstanceReadonly.level / DurationCheckValue * GameTime.HOUR);
        return Recipes.InstanceReadonly.GetDuration(recipe, Timestamp.Null) < longest;
    }
}
