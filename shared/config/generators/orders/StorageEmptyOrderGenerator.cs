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
}
