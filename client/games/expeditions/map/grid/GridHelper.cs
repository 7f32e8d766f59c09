namespace Corvane.Games;

/// <summary>Searches over the cells of an expedition's map. Equal ways are told apart by the order of steps, so that the same walk always looks the same.</summary>
public static class GridHelper
{
    /// <summary>What a cell costs where nobody can walk.</summary>
    public const float Closed = 10000;

    /// <summary>The four steps, in the order in which all searches try them.</summary>
    public static readonly Vector2Int[] Directions = [new(0, 1), new(0, -1), new(-1, 0), new(1, 0)];

    /// <summary>The step along the line that lies across a direction.</summary>
    public static Vector2Int GetAcross(Vector2Int direction) => direction.x == 0 ? new(1, 0) : new(0, 1);

    /// <summary>Floods the map from a cell. Each cell is offered once.</summary>
    /// <param name="cells">Covers all that may be offered.</param>
    /// <param name="startPosition">Expanded first. It is offered when one of its neighbours is expanded.</param>
    /// <param name="action">Says of each cell whether the flood goes on from there.</param>
    public static void Search(RectInt cells, Vector2Int startPosition, Func<SearchStep, bool> action)
    {
        var seen = new CellSet(cells);
        var queue = new Queue<Vector2Int>([startPosition]);
        while (queue.TryDequeue(out var parent))
            foreach (var direction in Directions)
                if (seen.Add(parent + direction) && action(new(parent + direction, direction, parent)))
                    queue.Enqueue(parent + direction);
    }

    /// <param name="checkingPosition">The cell in question.</param>
    /// <param name="direction">From the parent to it.</param>
    /// <param name="parentPosition">From where the flood comes.</param>
    public readonly record struct SearchStep(Vector2Int checkingPosition, Vector2Int direction, Vector2Int parentPosition);

    /// <summary>The cells to walk, without the first and with the last. There always is a way: what is closed is only dear.</summary>
    /// <param name="priority">What it costs to enter a cell; never below 0.</param>
    public static Vector2Int[] FindPath(Vector2Int startPosition, Vector2Int lastPosition, Func<Vector2Int, float> priority) =>
        new PathSearch(startPosition, lastPosition, priority).Run();

    /// <summary>What stands in the way of a walk over a cell.</summary>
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

    /// <summary>The square of cells around one. An even one reaches farther up and to the left.</summary>
    public static IEnumerable<Vector2Int> GetQuad(Vector2Int startPosition, int passSize)
    {
        int half = passSize / 2;
        for (int row = 0; row < passSize; row++)
            for (int column = 0; column < passSize; column++)
                yield return new(startPosition.x - half + column, startPosition.y + half - row);
    }

    /// <summary>Squared.</summary>
    public static float GetDistance(Vector2Int first, Vector2Int second)
    {
        var way = second - first;
        return way.x * way.x + way.y * way.y;
    }
}
