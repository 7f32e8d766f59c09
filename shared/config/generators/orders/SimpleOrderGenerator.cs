namespace Corvane;

/// <summary>Easy orders from a fixed list of items; the board holds one at a time.</summary>
public class SimpleOrderGenerator : OrderBoardGenerator
{
    public RangeInt levelRange;
    public RangeInt stackCountRange;
    public RangeInt itemCountRange;
    public ItemData[] allowedItems = [];

    public override OrderBoardGeneratorType Type => OrderBoardGeneratorType.Simple;
}
