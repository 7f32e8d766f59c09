using System.Numerics;

namespace Corvane;

/// <summary>The ways on which people walk through the city.</summary>
public sealed class PathGraph
{
    public PathNode[] nodes = [];

    public IEnumerable<PathNode> GetNeighbors(PathNode node) => node.connections.Select(index => nodes[index]);
}

public sealed class PathNode
{
    public const float MIN_SIZE = .05f;
    public const float MAX_SIZE = .5f;
    public const float DEFAULT_SIZE = .1f;

    public Vector3 position;
    public float size = DEFAULT_SIZE;

    /// <summary>Indexes into the graph's nodes.</summary>
    public int[] connections = [];

    /// <summary>The city slot that the node leads to, if any.</summary>
    public SceneId nearbyEntity;
}
