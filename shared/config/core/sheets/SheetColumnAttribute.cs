using System.Globalization;

namespace Corvane;

/// <summary>Shows the marked field or property as a column in the designers' spreadsheets.</summary>
/// <remarks>
/// The tool that exchanges data with the spreadsheets isn't part of this project. It also gets columns that belong to no field or property, such as those
/// of <see cref="IDynamicSheetRow"/>. Code then creates this attribute like any other object.
/// </remarks>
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
    /// <summary>Takes the name and the index of the column from an enum, in which each class lists its columns.</summary>
    /// <param name="enumColumn">A member of the enum. Declared as an object, because attributes can't have parameters of the type Enum.</param>
    public SheetColumnAttribute(object enumColumn, bool isProtected = false, bool canWrite = true, Type? enumType = null, bool preserveEmptyElements = false)
        : this(NameOf(enumColumn), Convert.ToInt32(enumColumn, CultureInfo.InvariantCulture), isProtected, canWrite, enumType, preserveEmptyElements)
    {
    }

    /// <summary>Creates the column with the amounts of an item, in a table that has a column for each item.</summary>
    public SheetColumnAttribute(ItemData item, int index) : this(item.itemIdAsString, index, description: item.caption.ToString())
    {
    }

    /// <summary>Decides the order of the columns. The lowest index is on the left.</summary>
    public int Index { get; } = index;

    /// <summary>The header of the column.</summary>
    public string Name { get; } = name;

    /// <summary>Whether the spreadsheet prevents people from editing the column.</summary>
    public bool IsProtected { get; } = isProtected;

    /// <summary>Whether values from the spreadsheet may be written back into the configuration.</summary>
    public bool CanWrite { get; } = canWrite;

    /// <summary>An enum of alternative columns, of which each row fills only one, such as <see cref="ItemStack.AmountColumnType"/>. Otherwise null.</summary>
    public Type? EnumType { get; } = enumType;

    /// <summary>Whether empty elements of a list are kept when the spreadsheet is read, instead of being left out.</summary>
    public bool PreserveEmptyElements { get; } = preserveEmptyElements;

    public string? Description { get; } = description;

    /// <summary>Whether the column contains the key that identifies each row.</summary>
    public virtual bool IsKey => false;

    static string NameOf(object enumColumn) =>
        enumColumn is Enum ? enumColumn.ToString()! : throw new ArgumentException("Not a enum value", nameof(enumColumn));
}
