using System.Numerics;

namespace Corvane;

/// <summary>The paths on which people walk through the town, as a graph.</summary>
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

    /// <summary>The indices of the nodes to which a path leads from this node.</summary>
    public int[] connections = [];

    /// <summary>The lot in the town beside the node, or None.</summary>
    public SceneId nearbyEntity;
}
