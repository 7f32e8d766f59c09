using System.ComponentModel;

namespace Corvane;

/// <summary>Identifies a component inside a record, such as a recipe of a building. Stored in profiles.</summary>
[TypeConverter(typeof(FileIdConverter))]
public enum FileId
{
    None = 0,
}
