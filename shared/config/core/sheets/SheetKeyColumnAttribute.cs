namespace Corvane;

/// <summary>The column that identifies the rows of a spreadsheet.</summary>
public sealed class SheetKeyColumnAttribute : SheetColumnAttribute
{
    public SheetKeyColumnAttribute(object enumColumn) : base(enumColumn, isProtected: true, canWrite: false)
    {
    }

    /// <summary>Creates the key column for a list whose rows are identified by their index.</summary>
    public SheetKeyColumnAttribute(ISheetRowsList rows) : base(rows.SheetRowsIndexName, int.MinValue, isProtected: true, canWrite: false)
    {
    }

    public override bool IsKey => true;
}
