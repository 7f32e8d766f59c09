using Corvane.Town;
using Corvane.World;

namespace Corvane.Farm;

public static class GameFieldExtensions
{
    /// <summary>Returns the farm entity or town lot with this id in the current scene. Null if there is none or it isn't a <typeparamref name="T"/>.</summary>
    public static T? As<T>(this SceneId id) where T : class =>
        // The lots of the town have negative ids.
        (int)id < 0 ? GameScenePlayerCity.Get()?.GetSlot(id) as T : GameScenePlayerMap.Get()?.GetEntity(id) as T;

    /// <summary>Returns all cells of an area, row by row. The tile is null if the cell has no <typeparamref name="T"/>.</summary>
    public static IEnumerable<(int X, int Y, T? Tile)> EnumTiles<T>(this GameTileMap map, RectInt area) where T : GameTile
    {
        for (int y = area.y; y < area.yMax; y++)
            for (int x = area.x; x < area.xMax; x++)
                yield return (x, y, map.GetTile(new(x, y)) as T);
    }
}
