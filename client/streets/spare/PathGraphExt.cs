/*
 * Runs an A* search: FindPath expands nodes by distance travelled plus the straight line to the
 * target, then GetPath follows the recorded predecessors back.
 */
namespace Corvane.Streets;

/// <summary>Finds paths through a simple graph.</summary>
public static class PathGraphExt
{
    /// <summary>Returns the nodes of the shortest path, including both ends. Empty if there is no path.</summary>
    public static IReadOnlyList<PathNode> FindPath(this PathGraph graph, PathNode? from, PathNode? to)
    {
        if (from == null || to == null)
            return [];
        var open = new PriorityQueue<PathNode, (float, int)>();
        var costs = new Dictionary<PathNode, float> { [from] = 0 };
        var before = new Dictionary<PathNode, PathNode>();
        int order = 0;
        open.Enqueue(from, (0, order));
        while (open.TryDequeue(out var node, out _))
        {
            // Tested on removal from the queue, because a shorter way to the target can turn up
            // while it waits there.
            if (node == to)
                return GetPath(from, to, before);
            foreach (var neighbor in graph.GetNeighbors(node))
            {
                float cost = costs[node] + GetCost(node, neighbor);
                if (costs.TryGetValue(neighbor, out float known) && cost >= known)
                    continue;
                (costs[neighbor], before[neighbor]) = (cost, node);
                // A node can be queued twice; its older entry then improves nothing. The counter
                // puts earlier entries first among equal sums.
                open.Enqueue(neighbor, (cost + GetCost(neighbor, to), ++order));
            }
        }
        return [];
    }

    /// <summary>
    /// Also the estimate in the search, which stays exact only while no step costs less than the
    /// straight line.
    /// </summary>
    public static float GetCost(PathNode a, PathNode b) => Vector3.Distance(a.position, b.position);

    /// <summary>
    /// Ends at the start, which never gets a predecessor because no cost is below its 0.
    /// </summary>
    static List<PathNode> GetPath(PathNode from, PathNode to, Dictionary<PathNode, PathNode> before)
    {
        List<PathNode> path = [to];
        while (path[^1] != from)
            path.Add(before[path[^1]]);
        path.Reverse();
        return path;
    }
}
