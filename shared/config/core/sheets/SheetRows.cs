namespace Corvane;

/// <summary>A record whose components are shown as rows of a spreadsheet.</summary>
public interface ISheetRowsContainer
{
    IEnumerable<object> SheetRows { get; }
}

/// <summary>A record with a list whose elements are shown as rows of a spreadsheet.</summary>
public interface ISheetRowsList
{
    IEnumerable<object>? SheetRows { get; set; }

    /// <summary>The header of the column that contains the index of each row.</summary>
    string SheetRowsIndexName { get; }

    Type SheetRowsType { get; }
}

/// <summary>A spreadsheet row whose columns are determined at run time.</summary>
public interface IDynamicSheetRow
{
    IEnumerable<(SheetColumnAttribute Column, Type Type)> GetColumns();

    object GetValue(string columnName);

    void SetValue(string columnName, object value);
}
