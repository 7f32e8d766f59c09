namespace Corvane.Games;

/// <summary>Finds a path across a map on which obstacles still stand, and the obstacle that the player must clear first.</summary>
/// <remarks>Clouds disappear only where a path of a minimum width leads. So the cells beside a path must be free, too.</remarks>
/// <param name="width">The minimum width, in cells.</param>
/// <param name="start">The avatar's cell.</param>
sealed class WidePathFinder(ExpeditionSceneGrid grid, int width, Vector2Int start)
{
    /// <summary>The square of cells that must be free around each cell of a path, as offsets. An even square extends farther to one side.</summary>
    readonly Vector2Int[] _square =
        [.. from row in Enumerable.Range(0, width) from column in Enumerable.Range(0, width) select new Vector2Int(column - width / 2, width / 2 - row)];

    /// <summary>Returns a path on which little must be cleared, but without long detours.</summary>
    /// <returns>The cells after the start, up to and including the goal.</returns>
    public Vector2Int[] FindPath(Vector2Int goal)
    {
        var area = grid.gridRect;
        // Calculated in advance, because each cell is in the squares of several others.
        float[] weights = [.. area.Cells.Select(cell => GridHelper.CellWeight(grid, cell))];
        return GridHelper.FindPath(start, goal, cell => grid[cell].HasFlag(ExpeditionSceneGrid.Flags.Gate) ? 0 : GetSquareCost(cell));

        float GetSquareCost(Vector2Int middle)
        {
            float cost = 0;
            foreach (var offset in _square)
                cost += area.Contains(middle + offset) ? weights[area.IndexOf(middle + offset)] : GridHelper.Closed;
            return cost;
        }
    }

    /// <summary>Returns the obstacle that must be cleared first on a path, or null if there is none.</summary>
    /// <param name="goals">The entities to which the path leads. If they are obstacles themselves, they don't count.</param>
    public ExpeditionObstacleBehaviour? FindObstacle(Vector2Int[] path, IReadOnlyList<ExpeditionEntityBehaviour> goals)
    {
        int index = Array.FindIndex(path, cell => !grid[cell].CanMoveAvatar);
        if (index < 0)
            return null;
        var blocked = path[index];
        var back = (index > 0 ? path[index - 1] : start) - blocked;
        // The obstacle isn't always on the path itself. If two cells must be free, a rock beside the path keeps the land behind it under clouds.
        // The first blocked cell is then beside or behind the rock. So the squares of the cells before it are searched, too.
        var obstacles =
            from steps in Enumerable.Range(0, width)
            from offset in _square
            let cell = blocked + back * steps + offset
            where !grid[cell].HasClouds
            let obstacle = grid[cell].Entity as ExpeditionObstacleBehaviour
            where obstacle != null && !goals.Contains(obstacle)
            orderby steps, GridHelper.GetDistance(cell, blocked), obstacle.EnergyLeft
            select obstacle;
        var first = obstacles.FirstOrDefault();
        if (first == null)
            Log.Warning($"Cannot find obstacles for position = {blocked}");
        return first;
    }
}
