using System.Globalization;

namespace Corvane;

/// <summary>Shows the member as a column in the designers' spreadsheets. Also describes columns that are created at run time.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public class SheetColumnAttribute : Attribute
{
    /// <summary>Marks a member. The properties explain the parameters.</summary>
    /// <param name="enumColumn">A member of the record's enum of columns. Its name and its value become those of the column.</param>
    /// <param name="isProtected"><see cref="IsProtected"/>.</param>
    /// <param name="canWrite"><see cref="CanWrite"/>.</param>
    /// <param name="enumType"><see cref="EnumType"/>.</param>
    /// <param name="preserveEmptyElements"><see cref="PreserveEmptyElements"/>.</param>
    public SheetColumnAttribute(object enumColumn, bool isProtected = false, bool canWrite = true, Type? enumType = null, bool preserveEmptyElements = false)
        : this(NameOf(enumColumn), Convert.ToInt32(enumColumn, CultureInfo.InvariantCulture), isProtected, canWrite, enumType, preserveEmptyElements, description: null)
    {
    }

    public SheetColumnAttribute(string name, int index, bool isProtected, bool canWrite, Type? enumType, bool preserveEmptyElements, string? description)
    {
        Name = name;
        Index = index;
        IsProtected = isProtected;
        CanWrite = canWrite;
        EnumType = enumType;
        PreserveEmptyElements = preserveEmptyElements;
        Description = description;
    }

    /// <summary>Creates the column of a <see cref="DynamicItemsSheetRow"/> that contains the amount of the given item.</summary>
    /// <param name="index">The index of the column in the row.</param>
    public SheetColumnAttribute(ItemData item, int index)
        : this(item.itemIdAsString, index, isProtected: false, canWrite: true, enumType: null, preserveEmptyElements: false, item.caption.ToString())
    {
    }

    /// <summary>The position of the column in the spreadsheet.</summary>
    public int Index { get; }

    public string Name { get; }

    /// <summary>Whether the spreadsheet prevents people from editing the column.</summary>
    public bool IsProtected { get; }

    /// <summary>Whether values from the spreadsheet may be written back into the configuration.</summary>
    public bool CanWrite { get; }

    /// <summary>The enum of all possible columns, such as <see cref="ItemStack.AmountColumnType"/>. Null if there is only one.</summary>
    public Type? EnumType { get; }

    /// <summary>Whether empty elements of a list are kept.</summary>
    public bool PreserveEmptyElements { get; }

    public string? Description { get; }

    /// <summary>Whether the column contains the key that identifies each row.</summary>
    public virtual bool IsKey => false;

    static string NameOf(object enumColumn) =>
        enumColumn is Enum ? enumColumn.ToString()! : throw new ArgumentException("Not a enum value", nameof(enumColumn));
}
