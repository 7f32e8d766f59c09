namespace Corvane.Streets;

/// <summary>Places between which one can walk straight.</summary>
public sealed class PathGraph
{
    public PathNode[] nodes = [];

    public IEnumerable<PathNode> GetNeighbors(PathNode node) => node.connections.Select(index => nodes[index]);

    /// <summary>The places of the shortest way, both ends among them; none when no way leads there.</summary>
    public IReadOnlyList<PathNode> FindPath(PathNode? from, PathNode? to)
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
            if (node == to)
                return GetWay(from, to, before);
            foreach (var neighbor in GetNeighbors(node))
            {
                float cost = costs[node] + Vector3.Distance(node.position, neighbor.position);
                if (costs.TryGetValue(neighbor, out float known) && cost >= known)
                    continue;
                (costs[neighbor], before[neighbor]) = (cost, node);
                open.Enqueue(neighbor, (cost + Vector3.Distance(neighbor.position, to.position), ++order));
            }
        }
        return [];
    }

    static List<PathNode> GetWay(PathNode from, PathNode to, Dictionary<PathNode, PathNode> before)
    {
        List<PathNode> way = [to];
        while (way[^1] != from)
            way.Add(before[way[^1]]);
        way.Reverse();
        return way;
    }
}

public sealed class PathNode
{
    public Vector3 position;
    public float size = .1f;

    /// <summary>Places of its neighbours in the graph.</summary>
    public int[] connections = [];

    /// <summary>The entity that is reached from here, if there is one.</summary>
    public SceneId nearbyEntity;
}
