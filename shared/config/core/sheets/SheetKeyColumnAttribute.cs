namespace Corvane;

/// <summary>The column that identifies the rows of a spreadsheet. People can't edit it, and it is never written back into the configuration.</summary>
public sealed class SheetKeyColumnAttribute : SheetColumnAttribute
{
    /// <summary>The index that places the column before all others.</summary>
    const int First = int.MinValue;

    /// <summary>Marks the member that contains the key.</summary>
    /// <param name="enumColumn">A member of an enum of columns, such as <see cref="GameItem.Columns.ItemID"/>.</param>
    public SheetKeyColumnAttribute(object enumColumn) : base(enumColumn, isProtected: true, canWrite: false)
    {
    }

    /// <summary>Describes the key column of a list whose rows are identified by their index. No member has this column, so only code can create it.</summary>
    public SheetKeyColumnAttribute(ISheetRowsList rows) : base(rows.SheetRowsIndexName, First, isProtected: true, canWrite: false)
    {
    }

    public override bool IsKey => true;
}
