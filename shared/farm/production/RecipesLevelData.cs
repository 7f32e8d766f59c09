namespace Corvane;

/// <summary>What a factory pays for an upgrade level.</summary>
public class RecipesLevelData
{
    /// <summary>Columns of the designers' sheets.</summary>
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
