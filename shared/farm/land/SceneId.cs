using System.ComponentModel;

namespace Corvane;

/// <summary>
/// An object placed in a scene map: negative for city slots, whose ids the configuration fixes,
/// positive for what stands on the farm, numbered as it is placed.
/// </summary>
[TypeConverter(typeof(SceneIdConverter))]
public enum SceneId
{
    None = 0,
}
