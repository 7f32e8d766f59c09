namespace Corvane.Games;

/// <summary>Finds a path across a map on which obstacles still stand, and the obstacle that the player must clear first.</summary>
/// <remarks>Clouds disappear only where a path of a minimum width leads. So a square of cells must be free around each cell of the path.</remarks>
/// <param name="width">The minimum width, in cells.</param>
/// <param name="start">The avatar's cell.</param>
sealed class WidePathFinder(ExpeditionSceneGrid grid, int width, Vector2Int start)
{
    /// <summary>The offsets of the cells in a square from its middle. With an even width, there is one cell more towards lower x and higher y.</summary>
    readonly Vector2Int[] _square =
        [.. from row in Enumerable.Range(0, width) from column in Enumerable.Range(0, width) select new Vector2Int(column - width / 2, width / 2 - row)];

    /// <summary>Returns a path on which little must be cleared, but without long detours.</summary>
    /// <returns>The cells after the start, up to and including the goal.</returns>
    public Vector2Int[] FindPath(Vector2Int goal)
    {
        var area = grid.gridRect;
        // Calculated in advance, because each cell is in the squares of several others.
        float[] weights = [.. area.Cells.Select(cell => GridHelper.CellWeight(grid, cell))];
        // Gates, such as bridges, may be narrower than the rest of the path.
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
        var lastFree = index > 0 ? path[index - 1] : start;
        // An obstacle beside the path can leave too little room, which blocks a cell beside or behind it. So the search goes back from that cell.
        for (int steps = 0; steps < width; steps++)
        {
            var middle = blocked + (lastFree - blocked) * steps;
            var obstacles =
                from cell in _square.Select(offset => middle + offset)
                where !grid[cell].HasClouds
                let obstacle = grid[cell].Entity as ExpeditionObstacleBehaviour
                where obstacle != null && !goals.Contains(obstacle)
                orderby GridHelper.GetDistance(cell, blocked), obstacle.EnergyLeft
                select obstacle;
            if (obstacles.FirstOrDefault() is { } nearest)
                return nearest;
        }
        Log.Warning($"Cannot find obstacles for position = {blocked}");
        return null;
    }
}
