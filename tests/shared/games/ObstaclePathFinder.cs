namespace Corvane.Tests;

/// <summary>Finds the obstacles that a simulated player has to clear to get to an object that can't be reached yet.</summary>
sealed class ObstaclePathFinder(SimulatedExpeditionMap map)
{
    /// <summary>The cost of a step. It is so small that it matters only between paths that cost the same energy.</summary>
    const float StepCost = .01f;

    /// <summary>The last path found to each object. The player follows it to its end, even if another one becomes cheaper.</summary>
    readonly Dictionary<ExpeditionObject, List<ExpeditionObject>> _obstacles = [];

    /// <summary>Forgets all paths. Call this when a new building, such as a bridge, may have opened cheaper ones.</summary>
    public void Reset() => _obstacles.Clear();

    /// <summary>Returns the first obstacle on the path to an object, or null if there is no path or nothing in the way.</summary>
    public ExpeditionObject? FindFirstObstacle(ExpeditionObject goal)
    {
        var obstacles = _obstacles.GetValueOrDefault(goal);
        obstacles?.RemoveAll(obstacle => obstacle.IsOpen);
        bool isUsable = obstacles != null && (obstacles.Count == 0 || map.IsVisible(obstacles[0]));
        if (!isUsable)
            _obstacles[goal] = obstacles = FindObstacles(goal);
        return obstacles!.FirstOrDefault();
    }

    /// <summary>Returns the obstacles on the path that costs the least energy, in their order, or an empty list if there is no path.</summary>
    List<ExpeditionObject> FindObstacles(ExpeditionObject goal)
    {
        // Dijkstra's algorithm. It starts from all reachable squares at the same time.
        var costs = map.Reachable.ToDictionary(square => square, _ => 0f);
        var previous = new Dictionary<Vector2Int, Vector2Int>();
        var queue = new PriorityQueue<Vector2Int, float>(map.Reachable.Select(square => (square, 0f)));
        while (queue.TryDequeue(out var square, out float cost))
        {
            bool isOutdated = cost > costs[square];
            if (isOutdated)
                continue;
            foreach (var next in SimulatedExpeditionMap.GetNeighbours(square))
            {
                if (map.GetObjectAt(next) == goal)
                    return [.. ExpeditionWalks.Trace(square, previous).Where(step => !map.IsFree(step)).Select(step => map.GetObjectAt(step)!)];
                if (GetEnergy(next) is not { } energy)
                    continue;
                float total = cost + StepCost + energy;
                if (total >= costs.GetValueOrDefault(next, float.MaxValue))
                    continue;
                costs[next] = total;
                previous[next] = square;
                queue.Enqueue(next, total);
            }
        }
        return [];
    }

    /// <summary>Returns the energy that it costs to clear a square, or null if the player can't clear it.</summary>
    int? GetEnergy(Vector2Int square)
    {
        if (map.IsFree(square))
            return 0;
        return map.IsGround(square) && map.GetObjectAt(square) is { Data: ExpeditionObstacleData } obstacle ? obstacle.Energy : null;
    }
}
