namespace Corvane;

/// <summary>The cost of one additional slot in a factory's queue.</summary>
public class RecipesSlotData
{
    /// <summary>The columns of this class in the designers' spreadsheets.</summary>
    public enum Columns
    {
        Cost,
    }

    [SheetColumn(Columns.Cost)]
    public ItemStack[] cost = [];

    public bool IsEmpty => SharedUtils.IsEmpty(cost);
}
