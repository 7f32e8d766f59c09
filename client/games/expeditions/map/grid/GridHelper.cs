namespace Corvane.Games;

/// <summary>Finds paths and connected areas on an expedition's map. Among equally good paths, always returns the same one.</summary>
public static class GridHelper
{
    /// <summary>The cost of a cell that can't be entered.</summary>
    public const float Closed = 10000;

    /// <summary>The four directions, in the order in which all searches try them.</summary>
    public static readonly Vector2Int[] Directions = [new(0, 1), new(0, -1), new(-1, 0), new(1, 0)];

    /// <summary>Returns a direction at a right angle to the given one.</summary>
    public static Vector2Int GetAcross(Vector2Int direction) => direction.x == 0 ? new(1, 0) : new(0, 1);

    /// <summary>Searches the map in all directions from a cell. Each cell is checked only once.</summary>
    /// <param name="cells">The area to search. The cells directly around it are checked, too, and <paramref name="action"/> must return false for them.</param>
    /// <param name="startPosition">The cell where the search starts. Its neighbours are checked first.</param>
    /// <param name="action">Checks a cell, and returns whether the search continues from there.</param>
    public static void Search(RectInt cells, Vector2Int startPosition, Func<SearchStep, bool> action)
    {
        var seen = new CellSet(cells);
        var queue = new Queue<Vector2Int>([startPosition]);
        while (queue.TryDequeue(out var parent))
            foreach (var direction in Directions)
                if (seen.Add(parent + direction) && action(new(parent + direction, direction, parent)))
                    queue.Enqueue(parent + direction);
    }

    /// <param name="direction">The direction from the parent to this cell.</param>
    /// <param name="parentPosition">The cell from which the search has reached this one.</param>
    public readonly record struct SearchStep(Vector2Int checkingPosition, Vector2Int direction, Vector2Int parentPosition);

    /// <summary>Finds a path that avoids expensive cells, but without long detours.</summary>
    /// <remarks>The path may lead through cells with the cost <see cref="Closed"/>, so the caller must check for them.</remarks>
    /// <param name="priority">Returns the cost of entering a cell. It must not be negative.</param>
    /// <returns>All cells of the path except the first one.</returns>
    public static Vector2Int[] FindPath(Vector2Int startPosition, Vector2Int lastPosition, Func<Vector2Int, float> priority) =>
        new PathSearch(startPosition, lastPosition, priority).Run();

    /// <summary>Returns the cost of a cell for finding a route. If an obstacle must be cleared there, this is the energy that it still needs.</summary>
    public static float CellWeight(ExpeditionSceneGrid grid, Vector2Int position)
    {
        if (!grid.InGrid(position))
            return Closed;
        ref readonly var cell = ref grid[position];
        if (cell.HasFlag(ExpeditionSceneGrid.Flags.Gate))
            return 0;
        if (!cell.HasFlag(ExpeditionSceneGrid.Flags.Passable))
            return Closed;
        if (cell.HasFlag(ExpeditionSceneGrid.Flags.Unoccupied))
            return cell.HasClouds || cell.HasFlag(ExpeditionSceneGrid.Flags.Blocked) ? 1 : 0;
        return cell.Entity switch
        {
            ExpeditionObstacleBehaviour obstacle => obstacle.EnergyLeft,
            Streets.CharacterBehaviour => 0,
            _ => 100,
        };
    }

    /// <summary>Returns the squared distance between two cells.</summary>
    public static float GetDistance(Vector2Int first, Vector2Int second)
    {
        var offset = second - first;
        return offset.x * offset.x + offset.y * offset.y;
    }
}
