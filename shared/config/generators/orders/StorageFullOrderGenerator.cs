namespace Corvane;

/// <summary>Large orders that empty a full barn.</summary>
public class StorageFullOrderGenerator : StorageOrderGenerator
{
    /// <summary>Number of stacks; the upper end is left out.</summary>
    public RangeInt ContainersRange;

    /// <summary>Asked for on top of the free room; the upper end is left out.</summary>
    public RangeInt AddAmountRange;

    /// <summary>Player levels for each hour that crops may grow.</summary>
    public int DurationCheckValue;

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.StorageFull;
}
