using System.ComponentModel;

namespace Corvane;

/// <summary>The id of an object on the map of a scene. Lots in the town have negative ids, all other objects positive ones.</summary>
[TypeConverter(typeof(SceneIdConverter))]
public enum SceneId
{
    None = 0,
}
