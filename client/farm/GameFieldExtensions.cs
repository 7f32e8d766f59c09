using Corvane.Town;

namespace Corvane.Farm;

public static class GameFieldExtensions
{
    /// <summary>What stands under that id in the scene that is shown; null when it isn't there or is no T.</summary>
    public static T? As<T>(this SceneId id) where T : class =>
        // Places of the town have negative ids.
        (int)id < 0 ? GameScenePlayerCity.Get()?.GetSlot(id) as T : GameScenePlayerMap.Get()?.GetEntity(id) as T;
}
