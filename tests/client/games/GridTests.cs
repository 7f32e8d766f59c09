/*
 * Checks the exact routes that GridHelper.FindPath returns, first against lists written by hand,
 * then against a plain search on random ground. Length alone isn't enough: a change in how ties
 * are broken fails these tests. A path leaves out its first cell and ends with its last.
 */
namespace Corvane.Client.Tests;

public sealed class GridTests
{
    /// <summary>Returns the path from (0, 0) to a cell. The grid reaches ten cells in each direction; <paramref name="isClosed"/> can block some.</summary>
    static Vector2Int[] FindPath(Vector2Int to, Predicate<Vector2Int>? isClosed = null) =>
        GridHelper.FindPath(default, to, cell => Math.Abs(cell.x) > 10 || Math.Abs(cell.y) > 10 || isClosed?.Invoke(cell) == true ? GridHelper.Closed : 0);

    static Vector2Int[] Cells(params (int X, int Y)[] cells) => [.. cells.Select(cell => new Vector2Int(cell.X, cell.Y))];

    [Fact]
    public void PathsOfEqualLengthAreChosenConsistently()
    {
        Assert.Empty(FindPath(default));
        Assert.Equal(Cells((0, 1), (0, 2), (0, 3)), FindPath(new(0, 3)));
        Assert.Equal(Cells((1, 0), (2, 0), (2, 1), (2, 2)), FindPath(new(2, 2)));
        Assert.Equal(Cells((-1, 0), (-2, 0), (-2, -1), (-2, -2)), FindPath(new(-2, -2)));
    }

    [Fact]
    public void WallIsCrossedOnlyIfItHasNoGap()
    {
        Assert.Equal(Cells((0, 1), (0, 2), (1, 2), (2, 2), (2, 1), (2, 0), (3, 0)), FindPath(new(3, 0), cell => cell.x == 1 && cell.y != 2));
        // This wall fills all 21 open rows, so there is no way round. The path goes through (1,
        // 0), because Closed makes a cell expensive but not impassable.
        Assert.Equal(Cells((1, 0), (2, 0), (3, 0)), FindPath(new(3, 0), cell => cell.x == 1));
    }

    /// <summary>Compares <see cref="GridHelper"/> with a simple path search that uses dictionaries, on random ground with different costs.</summary>
    [Fact]
    public void PathSearchAgreesWithASlowImplementation()
    {
        var random = new Random(7);
        for (int run = 0; run < 60; run++)
        {
            var costs = new Dictionary<Vector2Int, float>();
            float CostOf(Vector2Int cell)
            {
                if (Math.Abs(cell.x) > 30 || Math.Abs(cell.y) > 30)
                    return GridHelper.Closed;
                // A cost is drawn when a cell is first asked for, then kept, so that both searches
                // see the same ground.
                if (!costs.TryGetValue(cell, out float cost))
                    costs[cell] = cost = random.Next(10) switch { < 5 => 0, < 7 => 1, 7 => 4, 8 => 100, _ => GridHelper.Closed };
                return cost;
            }
            Vector2Int from = new(random.Next(-30, 30), random.Next(-30, 30)), to = new(random.Next(-30, 30), random.Next(-30, 30));
            Assert.Equal(FindPlainly(from, to, CostOf), GridHelper.FindPath(from, to, CostOf));
        }
    }

    /// <summary>
    /// Searches backwards from last, so that next leads towards it. Entering a cell costs only its
    /// priority, so on free ground only the distance to start guides the search.
    /// </summary>
    static List<Vector2Int> FindPlainly(Vector2Int start, Vector2Int last, Func<Vector2Int, float> priority)
    {
        var queue = new Dictionary<Vector2Int, (float Priority, int Order)> { [last] = (0, 0) };
        var costs = new Dictionary<Vector2Int, float> { [last] = 0 };
        var next = new Dictionary<Vector2Int, Vector2Int>();
        int added = 0;
        while (true)
        {
            var cell = queue.MinBy(item => item.Value).Key;
            queue.Remove(cell);
            if (cell == start)
                break;
            foreach (var direction in GridHelper.Directions)
            {
                var neighbour = cell + direction;
                float cost = costs[cell] + priority(neighbour);
                // On a tie the earlier route stays, so the order of Directions matters. This also
                // stops endless returns between cells that cost 0.
                if (costs.TryGetValue(neighbour, out float before) && cost >= before)
                    continue;
                costs[neighbour] = cost;
                float estimate = cost + (Math.Abs(start.x - neighbour.x) + Math.Abs(start.y - neighbour.y));
                // A cell that gets cheaper while queued keeps its place among equal estimates. One
                // that was already taken out gets a new number.
                queue[neighbour] = (estimate, queue.TryGetValue(neighbour, out var queued) ? queued.Order : ++added);
                next[neighbour] = cell;
            }
        }
        var path = new List<Vector2Int>();
        for (var cell = start; cell != last; path.Add(cell))
            cell = next[cell];
        return path;
    }
}
