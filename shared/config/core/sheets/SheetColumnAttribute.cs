using System.Globalization;

namespace Corvane;

/// <summary>Makes a field or property a column of the spreadsheets in which designers edit the configuration.</summary>
/// <remarks>
/// The tool that exchanges data with the spreadsheets isn't part of this project. It finds the columns by this attribute. Some columns belong to no field or
/// property, for example one for each item (see <see cref="DynamicItemsSheetRow"/>). Code describes those with ordinary instances of this class.
/// </remarks>
/// <example>
/// Each class lists its columns in an enum, from left to right. Attributes give the options by name:
/// <code>
/// public enum Columns { Level, Cost }
///
/// [SheetColumn(Columns.Cost, canWrite: false)]
/// public int cost;
/// </code>
/// </example>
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
    /// <summary>Marks a field or property. The name and the index of its column are those of a member of an enum.</summary>
    /// <param name="enumColumn">The enum's member. Declared as an object, because attributes can't have parameters of the type Enum.</param>
    public SheetColumnAttribute(object enumColumn, bool isProtected = false, bool canWrite = true, Type? enumType = null, bool preserveEmptyElements = false)
        : this(NameOf(enumColumn), Convert.ToInt32(enumColumn, CultureInfo.InvariantCulture), isProtected, canWrite, enumType, preserveEmptyElements)
    {
    }

    /// <summary>Describes the column for the amounts of an item, in a table that has a column for each item.</summary>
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

    /// <summary>If each row fills only one of several columns, the enum that lists them. Otherwise null.</summary>
    /// <remarks>For example, 5 coins fill the column Money, and 5 apples the column Amount. Both are in <see cref="ItemStack.AmountColumnType"/>.</remarks>
    public Type? EnumType { get; } = enumType;

    /// <summary>Whether empty elements of a list are kept when the spreadsheet is read, instead of being left out.</summary>
    public bool PreserveEmptyElements { get; } = preserveEmptyElements;

    /// <summary>The item's name for columns of items, whose header is only an id. Null for all others: their headers explain themselves.</summary>
    public string? Description { get; } = description;

    /// <summary>Whether the column contains the key that identifies each row.</summary>
    public virtual bool IsKey => false;

    static string NameOf(object enumColumn) =>
        enumColumn is Enum ? enumColumn.ToString()! : throw new ArgumentException("Not a enum value", nameof(enumColumn));
}
