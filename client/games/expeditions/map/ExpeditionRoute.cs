namespace Corvane.Games;

/// <summary>The way to the nearest of several things on a map.</summary>
/// <param name="Targets">The nearest first, and some of the others.</param>
/// <param name="Path">The cells that lead to the nearest.</param>
/// <param name="Obstacle">What has to be cleared first. None when nothing is in the way, or clearing doesn't help.</param>
public sealed record ExpeditionRoute(IReadOnlyList<ExpeditionEntityBehaviour> Targets, IReadOnlyList<Vector2Int> Path, ExpeditionObstacleBehaviour? Obstacle)
{
    /// <summary>Signs that can still be told apart.</summary>
    const int MostTargets = 5;

    /// <summary>All that the player is shown.</summary>
    public IEnumerable<ExpeditionEntityBehaviour> Signs => Obstacle == null ? Targets : Targets.Append(Obstacle);

    /// <param name="grid">The map.</param>
    /// <param name="passSize">The width of a way, in cells.</param>
    /// <param name="from">Where the player is.</param>
    /// <param name="things">They need one of them.</param>
    /// <returns>Null when there is none any more.</returns>
    public static ExpeditionRoute? Find(ExpeditionSceneGrid grid, int passSize, Vector2Int from, IEnumerable<ExpeditionEntityBehaviour> things)
    {
        var start = ExpeditionSceneGrid.GetCellCenter(from);
        ExpeditionEntityBehaviour[] near = [.. things.Where(thing => thing is { IsDestroyed: false, Spawned: true }).OrderBy(thing => Vector3.Distance(start, thing.Object.WorldPosition) * thing.Data.distanceCoef)];
        ExpeditionEntityBehaviour[] targets = [.. near.Where(thing => thing.IsDiscovered).Take(MostTargets)];
        // Signs above the clouds would only tell how much there is. One of them leads on.
        if (targets.Length == 0)
            targets = [.. near.Take(1)];
        if (targets is not [var nearest, ..])
            return null;
        var path = FindPath(grid, passSize, from, ExpeditionSceneGrid.GetWorldToCellPosition(nearest.Object.WorldPosition));
        return new(targets, path, nearest.IsDiscovered ? null : FindObstacle(grid, passSize, from, path, targets));
    }

    /// <summary>What is in the way makes it longer, and so does whatever narrows it.</summary>
    static Vector2Int[] FindPath(ExpeditionSceneGrid grid, int passSize, Vector2Int from, Vector2Int goal)
    {
        var area = grid.gridRect;
        // Each cell is asked for by all that lie around it.
        float[] weights = [.. area.Cells.Select(cell => GridHelper.CellWeight(grid, cell))];
        return GridHelper.FindPath(from, goal, GetCost);

        float GetCost(Vector2Int cell)
        {
            if (grid[cell].HasFlag(ExpeditionSceneGrid.Flags.Gate))
                return 0;
            float cost = 0;
            int left = cell.x - passSize / 2, bottom = cell.y + passSize / 2 - passSize + 1;
            for (int x = left; x < left + passSize; x++)
                for (int y = bottom; y < bottom + passSize; y++)
                    cost += area.Contains(new(x, y)) ? weights[area.IndexOf(new(x, y))] : GridHelper.Closed;
            return cost;
        }
    }

    /// <summary>The nearest one to where the way is blocked.</summary>
    static ExpeditionObstacleBehaviour? FindObstacle(ExpeditionSceneGrid grid, int passSize, Vector2Int from, Vector2Int[] path, ExpeditionEntityBehaviour[] targets)
    {
        int blocked = Array.FindIndex(path, cell => !grid[cell].CanMoveAvatar);
        if (blocked < 0)
            return null;
        var cell = path[blocked];
        // What narrows the way may stand a little before that.
        var back = (blocked > 0 ? path[blocked - 1] : from) - cell;
        for (int i = 0; i < passSize; i++)
            if (GridHelper.GetQuad(cell + back * i, passSize).Select(place => (Place: place, Obstacle: GetObstacle(place))).Where(found => found.Obstacle != null)
                .OrderBy(found => GridHelper.GetDistance(found.Place, cell)).ThenBy(found => found.Obstacle!.EnergyLeft).FirstOrDefault().Obstacle is { } first)
                return first;
        Log.Warning($"Cannot find obstacles for position = {cell}");
        return null;

        ExpeditionObstacleBehaviour? GetObstacle(Vector2Int place) =>
            !grid[place].HasClouds && grid[place].Entity is ExpeditionObstacleBehaviour obstacle && !targets.Contains(obstacle) ? obstacle : null;
    }
}
