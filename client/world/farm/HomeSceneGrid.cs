using Corvane.Modules;

namespace Corvane;

/// <summary>The cells of the farm: which of them are free.</summary>
public static class HomeSceneGrid
{
    static HomeSceneData Farm => GlobalConfigs.Instance.homeScene;

    /// <summary>Something may stand with its first cell there: on open land, and on nothing else's ground.</summary>
    /// <param name="entity">What wants to stand there.</param>
    /// <param name="corner">Its first cell.</param>
    /// <param name="self">One that is on the farm already and doesn't stand in its own way.</param>
    public static bool CanPlace(PlayerEntityData entity, Vector2Int corner, SceneId self = SceneId.None)
    {
        var ground = new RectInt(corner.x, corner.y, (int)entity.sizeX, (int)entity.sizeY);
        foreach (var cell in ground.Cells)
            if (!Farm.ExpansionByCell.TryGetValue(cell, out var area) || Expansions.InstanceReadonly.GetState(area) != Expansions.UnlockState.Unlocked || Farm.roads.Contains(cell))
                return false;
        foreach (var (id, other) in PlayerMap.InstanceReadonly.objects)
            if (id != self && other.data is { } data && Overlaps(ground, new((int)other.x, (int)other.y, (int)data.sizeX, (int)data.sizeY)))
                return false;
        return true;
    }

    /// <summary>The free place nearest to a point; none when the farm is full.</summary>
    public static Vector2Int? FindPlace(PlayerEntityData entity, Vector2 near)
    {
        Vector2Int? best = null;
        float bestDistance = float.PositiveInfinity;
        foreach (var cell in Farm.ExpansionByCell.Keys)
        {
            float distance = Vector2.DistanceSquared(near, new(cell.x + entity.sizeX / 2, cell.y + entity.sizeY / 2));
            if (distance < bestDistance && CanPlace(entity, cell))
                (best, bestDistance) = (cell, distance);
        }
        return best;
    }

    static bool Overlaps(RectInt a, RectInt b) => a.x < b.xMax && b.x < a.xMax && a.y < b.yMax && b.y < a.yMax;
}
