using System.ComponentModel;

namespace Corvane;

/// <summary>
/// The id of an object on the map of a scene. Negative ids belong to lots in the town and are part of the configuration.
/// Positive ids belong to objects on the farm and are assigned when the objects are placed.
/// </summary>
[TypeConverter(typeof(SceneIdConverter))]
public enum SceneId
{
    None = 0,
}
