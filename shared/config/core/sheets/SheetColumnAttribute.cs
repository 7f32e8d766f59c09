using System.Globalization;

namespace Corvane;

/// <summary>A column of the sheets in which designers edit configuration.</summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public class SheetColumnAttribute : Attribute
{
    /// <param name="enumColumn">A member of the record's enumeration of columns; its number is the position.</param>
    /// <param name="isProtected">The sheet keeps people from editing it.</param>
    /// <param name="canWrite">What the sheet holds may be written back into the configuration.</param>
    /// <param name="enumType">The column holds names of this enumeration.</param>
    /// <param name="preserveEmptyElements">Empty entries of a list stay.</param>
    public SheetColumnAttribute(object enumColumn, bool isProtected = false, bool canWrite = true, Type? enumType = null, bool preserveEmptyElements = false)
        : this(NameOf(enumColumn), Convert.ToInt32(enumColumn, CultureInfo.InvariantCulture), isProtected, canWrite, enumType, preserveEmptyElements, null)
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

    /// <summary>The column of one item in a table of amounts.</summary>
    public SheetColumnAttribute(ItemData item, int index)
        : this(item.itemIdAsString, index, isProtected: false, canWrite: true, null, preserveEmptyElements: false, item.caption.ToString())
    {
    }

    public int Index { get; }
    public string Name { get; }
    public bool IsProtected { get; }
    public bool CanWrite { get; }
    public Type? EnumType { get; }
    public bool PreserveEmptyElements { get; }
    public string? Description { get; }

    /// <summary>The column tells the rows apart.</summary>
    public virtual bool IsKey => false;

    static string NameOf(object column) =>
        column is Enum ? column.ToString()! : throw new ArgumentException("Not a enum value", "enumColumn");
}
