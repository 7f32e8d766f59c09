namespace Corvane;

/// <summary>A record whose components are rows of a sheet.</summary>
public interface ISheetRowsContainer
{
    IEnumerable<object> SheetRows { get; }
}

/// <summary>A record with a list whose entries are rows of a sheet.</summary>
public interface ISheetRowsList
{
    IEnumerable<object>? SheetRows { get; set; }

    /// <summary>The header of the column with the position.</summary>
    string SheetRowsIndexName { get; }

    Type SheetRowsType { get; }
}

/// <summary>A row whose columns are known only when it is made.</summary>
public interface IDynamicSheetRow
{
    IEnumerable<(SheetColumnAttribute Column, Type Type)> GetColumns();

    object GetValue(string columnName);

    void SetValue(string columnName, object value);
}
