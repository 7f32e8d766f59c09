using System.ComponentModel;

namespace Corvane;

/// <summary>Names a configuration item. Profiles store it: never change, reuse or drop one.</summary>
[TypeConverter(typeof(ItemIdConverter))]
public enum ItemId
{
    None = 0,
}
