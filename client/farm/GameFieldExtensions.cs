using Corvane.Town;
using Corvane.World;

namespace Corvane.Farm;

public static class GameFieldExtensions
{
    /// <summary>What stands under that id in the scene that is shown; null when it isn't there or is no T.</summary>
    public static T? As<T>(this SceneId id) where T : class =>
        // Places of the town have negative ids.
        (int)id < 0 ? GameScenePlayerCity.Get()?.GetSlot(id) as T : GameScenePlayerMap.Get()?.GetEntity(id) as T;

    /// <summary>All cells of an area, row by row. The tile is null where there is none, or another kind.</summary>
    public static IEnumerable<(int X, int Y, T? Tile)> EnumTiles<T>(this GameTileMap map, RectInt area) where T : GameTile
    {
        for (int y = area.y; y < area.yMax; y++)
            for (int x = area.x; x < area.xMax; x++)
                yield return (x, y, map.GetTile(new(x, y)) as T);
    }
}
