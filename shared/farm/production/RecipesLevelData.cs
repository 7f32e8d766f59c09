namespace Corvane;

/// <summary>The cost of one factory upgrade level.</summary>
public class RecipesLevelData
{
    /// <summary>The columns of this class in the designers' spreadsheets.</summary>
    public enum Columns
    {
        Cost,
    }

    public ItemStack[] cost = [];

    [SheetColumn(Columns.Cost)]
    public DynamicItemsSheetRow CostColumn
    {
        get => new(cost);
        set => cost = [.. value.GetItems()];
    }
}
