namespace Corvane;

/// <summary>The column that tells the rows of a sheet apart.</summary>
public sealed class SheetKeyColumnAttribute : SheetColumnAttribute
{
    public SheetKeyColumnAttribute(object enumColumn) : base(enumColumn, isProtected: true, canWrite: false)
    {
    }

    /// <summary>For rows that are told apart by their position in a list.</summary>
    public SheetKeyColumnAttribute(ISheetRowsList rows)
        : base(rows.SheetRowsIndexName, int.MinValue, isProtected: true, canWrite: false, null, preserveEmptyElements: false, null)
    {
    }

    public override bool IsKey => true;
}
