namespace Corvane.Games;

/// <summary>The route to the nearest of several entities on a map.</summary>
/// <param name="Targets">The nearest entities, sorted by distance.</param>
/// <param name="Obstacle">The obstacle that must be cleared first. Null if there is none, or if the first target isn't under clouds.</param>
public sealed record ExpeditionRoute(IReadOnlyList<ExpeditionEntityBehaviour> Targets, IReadOnlyList<Vector2Int> Path, ExpeditionObstacleBehaviour? Obstacle)
{
    /// <summary>The maximum number of <see cref="Targets"/>. With more, the player couldn't tell their signs apart.</summary>
    const int MostTargets = 5;

    /// <summary>The entities that get a sign: the targets and, if there is one, the obstacle.</summary>
    public IEnumerable<ExpeditionEntityBehaviour> Signs => Obstacle == null ? Targets : Targets.Append(Obstacle);

    /// <summary>Finds the route to the nearest of several entities.</summary>
    /// <param name="passSize">The minimum width of a path, in cells.</param>
    /// <param name="things">The entities. The player needs only one of them.</param>
    /// <returns>Null if none of the entities is left on the map.</returns>
    public static ExpeditionRoute? Find(ExpeditionSceneGrid grid, int passSize, Vector2Int from, IEnumerable<ExpeditionEntityBehaviour> things)
    {
        var start = ExpeditionSceneGrid.GetCellCenter(from);
        ExpeditionEntityBehaviour[] near = [.. things.Where(thing => thing is { IsDestroyed: false, Spawned: true })
            .OrderBy(thing => Vector3.Distance(start, thing.Object.WorldPosition) * thing.Data.distanceCoef)];
        ExpeditionEntityBehaviour[] targets = [.. near.Where(thing => thing.IsDiscovered).Take(MostTargets)];
        // If all entities are under the clouds, one sign is enough to show the direction.
        if (targets.Length == 0)
            targets = [.. near.Take(1)];
        if (targets is not [var nearest, ..])
            return null;
        var path = FindPath(grid, passSize, from, ExpeditionSceneGrid.GetWorldToCellPosition(nearest.Object.WorldPosition));
        // A discovered target has a free path, so nothing must be cleared for it.
        return new(targets, path, nearest.IsDiscovered ? null : FindObstacle(grid, passSize, from, path, targets));
    }

    /// <summary>Returns a path on which little must be cleared, but without long detours.</summary>
    /// <remarks>The path is <c>passSize</c> cells wide, so a cell's cost includes the cells around it.</remarks>
    static Vector2Int[] FindPath(ExpeditionSceneGrid grid, int passSize, Vector2Int from, Vector2Int goal)
    {
        var area = grid.gridRect;
        // Calculated in advance, because GetCost needs the weight of each cell several times.
        float[] weights = [.. area.Cells.Select(cell => GridHelper.CellWeight(grid, cell))];
        return GridHelper.FindPath(from, goal, GetCost);

        float GetCost(Vector2Int cell)
        {
            if (grid[cell].HasFlag(ExpeditionSceneGrid.Flags.Gate))
                return 0;
            float cost = 0;
            // These are the cells of GridHelper.GetQuad. They aren't enumerated with it, because this runs for each cell that the search reaches.
            int left = cell.x - passSize / 2, bottom = cell.y + passSize / 2 - passSize + 1;
            for (int x = left; x < left + passSize; x++)
                for (int y = bottom; y < bottom + passSize; y++)
                    cost += area.Contains(new(x, y)) ? weights[area.IndexOf(new(x, y))] : GridHelper.Closed;
            return cost;
        }
    }

    /// <summary>Returns the obstacle nearest to the first blocked cell of a path, or null if there is none.</summary>
    static ExpeditionObstacleBehaviour? FindObstacle(
        ExpeditionSceneGrid grid, int passSize, Vector2Int from, Vector2Int[] path, ExpeditionEntityBehaviour[] targets)
    {
        int blocked = Array.FindIndex(path, cell => !grid[cell].CanMoveAvatar);
        if (blocked < 0)
            return null;
        var cell = path[blocked];
        // If only clouds block the cell, an obstacle nearby makes the path too narrow. It may be beside an earlier cell of the path, because the path
        // is several cells wide. So the loop searches from the blocked cell back towards the avatar.
        var back = (blocked > 0 ? path[blocked - 1] : from) - cell;
        for (int i = 0; i < passSize; i++)
            if (FindNearestObstacle(cell + back * i) is { } obstacle)
                return obstacle;
        Log.Warning($"Cannot find obstacles for position = {cell}");
        return null;

        ExpeditionObstacleBehaviour? FindNearestObstacle(Vector2Int middle) => GridHelper.GetQuad(middle, passSize)
            .Where(position => GetObstacle(position) != null)
            .OrderBy(position => GridHelper.GetDistance(position, cell))
            .ThenBy(position => GetObstacle(position)!.EnergyLeft)
            .Select(GetObstacle)
            .FirstOrDefault();

        ExpeditionObstacleBehaviour? GetObstacle(Vector2Int position) =>
            !grid[position].HasClouds && grid[position].Entity is ExpeditionObstacleBehaviour obstacle && !targets.Contains(obstacle) ? obstacle : null;
    }
}
