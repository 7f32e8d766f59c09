using System.ComponentModel;

namespace Corvane;

/// <summary>Names a component inside a configuration item. Profiles store it.</summary>
[TypeConverter(typeof(FileIdConverter))]
public enum FileId
{
    None = 0,
}
