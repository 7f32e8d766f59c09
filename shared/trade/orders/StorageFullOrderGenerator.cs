using Corvane.Modules;
using static Corvane.CropSupply;

namespace Corvane;

/// <summary>Generates large orders while the barn has less free space than its next upgrade would add.</summary>
public class StorageFullOrderGenerator : StorageOrderGenerator
{
    /// <summary>The range for the number of different items. The maximum is exclusive.</summary>
    public RangeInt ContainersRange;

    /// <summary>The range for the number of items by which an order exceeds the barn's free space. The maximum is exclusive.</summary>
    public RangeInt AddAmountRange;

    /// <summary>A crop counts as quick if it grows in fewer hours than the player's level divided by this number. With 0, no crop does.</summary>
    public int DurationCheckValue;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.StorageFull;

    /// <summary>Returns true if the barn is too empty for these orders.</summary>
    protected override bool CheckStorageLimits(int actualStorageLimit, int deltaLimit) =>
        actualStorageLimit - Inventory.InstanceReadonly.storage >= deltaLimit;

    protected override ItemStack[]? GenerateRequired()
    {
        int free = FreeRoom;
        int total = RNG.Instance.Range(AddAmountRange.min + free, AddAmountRange.max + free);
        int maxCount = RNG.Instance.Range(ContainersRange);
        // Players with few fields may have to sow them several times for the order, so it asks only for early crops, which grow the fastest.
        bool hasFewFields = CountFields() < total;
        var candidates = hasFewFields ? GetEarlyCrops() : GetQuickCrops();
        int count = Math.Min(maxCount, candidates.Count);
        if (count < 1)
            return null;

        int amount = (int)Fix64.Ceiling((Fix64)total / count);
        bool isMixed = !hasFewFields && count > 1;
        return StacksOf(isMixed ? DrawMixture(candidates, count) : candidates.Shuffle().Take(count), amount);
    }

    /// <summary>Draws one early crop, and quick ones for the rest of the order.</summary>
    IEnumerable<ItemData> DrawMixture(List<ItemData> quick, int count)
    {
        var early = GetEarlyCrops().Shuffle()[0];
        return quick.Shuffle().Where(item => !item.Equals(early)).Take(count - 1).Prepend(early);
    }

    /// <summary>Returns the crops that became available first, as many as an order can ask for.</summary>
    List<ItemData> GetEarlyCrops() => [.. ItemsOf(GetCrops()).Take(ContainersRange.max - 1)];

    List<ItemData> GetQuickCrops()
    {
        int maxSeconds = DurationCheckValue == 0 ? 0 : (int)((Fix64)Inventory.InstanceReadonly.level / DurationCheckValue * GameTime.HOUR);
        return [.. ItemsOf(GetCrops().Where(crop => Recipes.InstanceReadonly.GetDuration(crop, Timestamp.Null) < maxSeconds))];
    }
}
