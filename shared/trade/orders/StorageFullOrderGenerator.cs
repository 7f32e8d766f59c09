using Corvane.Modules;

namespace Corvane;

/// <summary>Generates large orders for crops while the barn is nearly full: it has less free space than its next upgrade would add.</summary>
/// <remarks>An order asks for the same amount of each of its crops, and in total for more than the barn has room for.</remarks>
public class StorageFullOrderGenerator : StorageOrderGenerator
{
    /// <summary>The range for the number of different crops. The maximum is exclusive.</summary>
    public RangeInt ContainersRange;

    /// <summary>The range for the total amount by which an order exceeds the barn's free space. The maximum is exclusive.</summary>
    public RangeInt AddAmountRange;

    /// <summary>A crop counts as quick if it grows in fewer hours than the player's level divided by this number. With 0, no crop does.</summary>
    /// <remarks>With 6, for example, crops that grow in less than two hours are quick at level 12.</remarks>
    public int DurationCheckValue;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.StorageFull;

    /// <summary>Returns whether the barn is too empty for these orders: it has at least as much free space as the next upgrade would add.</summary>
    protected override bool CheckStorageLimits(int actualStorageLimit, int deltaLimit)
    {
        int freeSpace = actualStorageLimit - Inventory.InstanceReadonly.storage;
        return freeSpace >= deltaLimit;
    }

    protected override ItemStack[]? GenerateRequired()
    {
        int free = CropSupply.FreeRoom;
        int total = RNG.Instance.Range(AddAmountRange.min + free, AddAmountRange.max + free);
        int maxCount = RNG.Instance.Range(ContainersRange);

        // Players with few fields may have to sow them several times for the order, so it asks only for early crops, which grow the fastest.
        bool hasFewFields = CropSupply.CountFields() < total;
        var candidates = hasFewFields ? GetEarlyCrops() : GetQuickCrops();
        int count = Math.Min(maxCount, candidates.Count);
        if (count < 1)
            return null;

        var crops = hasFewFields ? candidates.Shuffle().Take(count) : DrawMixture(candidates, count);
        int amount = (int)Fix64.Ceiling((Fix64)total / count);
        return CropSupply.StacksOf(crops, amount);
    }

    /// <summary>Draws the crops for players with enough fields: quick ones and, if the order asks for several, one early crop among them.</summary>
    IEnumerable<ItemData> DrawMixture(List<ItemData> quick, int count)
    {
        if (count == 1)
            return quick.Shuffle().Take(1);
        var early = GetEarlyCrops().Shuffle()[0];
        return quick.Shuffle().Where(crop => !crop.Equals(early)).Take(count - 1).Prepend(early);
    }

    /// <summary>Returns the crops that become available at the lowest levels, as many as an order can ask for.</summary>
    List<ItemData> GetEarlyCrops()
    {
        var byLevel = CropSupply.GetCrops(); // Sorted by the level at which the player can sow them.
        return [.. CropSupply.ItemsOf(byLevel).Take(ContainersRange.max - 1)];
    }

    List<ItemData> GetQuickCrops()
    {
        int maxSeconds = DurationCheckValue == 0 ? 0 : (int)((Fix64)Inventory.InstanceReadonly.level / DurationCheckValue * GameTime.HOUR);
        return [.. CropSupply.ItemsOf(CropSupply.GetCrops().Where(crop => Recipes.InstanceReadonly.GetDuration(crop, Timestamp.Null) < maxSeconds))];
    }
}
