using System.ComponentModel;

namespace Corvane;

/// <summary>Identifies a record in the game's configuration. Profiles store these ids, so never change, reuse or remove one.</summary>
[TypeConverter(typeof(ItemIdConverter))]
public enum ItemId
{
    None = 0,
}
