using System.Globalization;

namespace Corvane;

/// <summary>Shows the member as a column in the designers' spreadsheets. Also describes columns that are created at run time.</summary>
/// <remarks>The tool that exchanges data with the spreadsheets isn't part of this project. The parameters are explained at the properties.</remarks>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public class SheetColumnAttribute(
    string name,
    int index,
    bool isProtected = false,
    bool canWrite = true,
    Type? enumType = null,
    bool preserveEmptyElements = false,
    string? description = null) : Attribute
{
    /// <summary>Marks a member.</summary>
    /// <param name="enumColumn">A member of the record's enum of columns. Its name and its value become the name and the index of the column.</param>
    public SheetColumnAttribute(object enumColumn, bool isProtected = false, bool canWrite = true, Type? enumType = null, bool preserveEmptyElements = false)
        : this(NameOf(enumColumn), Convert.ToInt32(enumColumn, CultureInfo.InvariantCulture), isProtected, canWrite, enumType, preserveEmptyElements)
    {
    }

    /// <summary>Creates the column of a <see cref="DynamicItemsSheetRow"/> that contains the amount of the given item.</summary>
    public SheetColumnAttribute(ItemData item, int index) : this(item.itemIdAsString, index, description: item.caption.ToString())
    {
    }

    /// <summary>The position of the column in the spreadsheet.</summary>
    public int Index { get; } = index;

    public string Name { get; } = name;

    /// <summary>Whether the spreadsheet prevents people from editing the column.</summary>
    public bool IsProtected { get; } = isProtected;

    /// <summary>Whether values from the spreadsheet may be written back into the configuration.</summary>
    public bool CanWrite { get; } = canWrite;

    /// <summary>The enum of all possible columns, such as <see cref="ItemStack.AmountColumnType"/>. Null if there is only one.</summary>
    public Type? EnumType { get; } = enumType;

    /// <summary>Whether empty elements of a list are kept when the spreadsheet is read, instead of being left out.</summary>
    public bool PreserveEmptyElements { get; } = preserveEmptyElements;

    public string? Description { get; } = description;

    /// <summary>Whether the column contains the key that identifies each row.</summary>
    public virtual bool IsKey => false;

    static string NameOf(object enumColumn) =>
        enumColumn is Enum ? enumColumn.ToString()! : throw new ArgumentException("Not a enum value", nameof(enumColumn));
}
