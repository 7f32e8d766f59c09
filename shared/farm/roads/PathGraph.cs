using System.Numerics;

namespace Corvane;

/// <summary>A graph of the paths in a scene without streets. People and vehicles use the same paths.</summary>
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

    /// <summary>A size that designers choose between <see cref="MIN_SIZE"/> and <see cref="MAX_SIZE"/>. Paths don't depend on it.</summary>
    public float size = DEFAULT_SIZE;

    /// <summary>The indices of the nodes to which a path leads from this node.</summary>
    public int[] connections = [];

    /// <summary>The building or other entity beside the node, or None.</summary>
    public SceneId nearbyEntity;
}
