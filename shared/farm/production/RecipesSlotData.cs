namespace Corvane;

/// <summary>The price of one more place in a factory's queue.</summary>
public class RecipesSlotData
{
    /// <summary>Columns of the designers' sheets.</summary>
    public enum Columns
    {
        Cost,
    }

    [SheetColumn(Columns.Cost)]
    public ItemStack[] cost = [];

    public bool IsEmpty => SharedUtils.IsEmpty(cost);
}
