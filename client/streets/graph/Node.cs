using System.Text.Json.Serialization;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>A part of the town's road graph: a crossroads, the road between two of them, or a paved area.</summary>
/// <remarks>Nodes know each other by their place in <see cref="CityBuilder.Nodes"/>.</remarks>
public sealed class Node : AreaNode, ICurveNode
{
    public enum NodeType
    {
        SimpleNode,
        AreaNode,

        /// <summary>A crossroads, the end of a road, or a joint in it.</summary>
        RoadNode,

        /// <summary>The road between two of them.</summary>
        RoadConnectionNode,

        CurbsideNode,
        RoadMarking,
    }

    [Flags]
    public enum NodeFlags
    {
        None = 0,
        HideLeftCurbside = 1,
        HideRightCurbside = 2,

        /// <summary>It has no surface.</summary>
        HideNode = 4,

        /// <summary>No crosswalk leads over it.</summary>
        HideDecorator = 8,

        HideCurbside = HideLeftCurbside | HideRightCurbside,
        HideAll = HideCurbside | HideNode,
    }

    /// <summary>Cells of the grid for drawing, to one unit.</summary>
    public const int PositionSnap = 5;

    CityBuilder? _owner;

    [JsonConstructor]
    Node() { }

    /// <param name="desc">What it is made of.</param>
    /// <param name="position">Among the other nodes.</param>
    /// <param name="connections">Its neighbours, which have to know it, too.</param>
    public Node(SurfaceDescription desc, Vector3 position, params ReadOnlySpan<int> connections)
    {
        (surf, this.position) = (desc, position);
        this.connections = [.. connections];
    }

    /// <summary>Numbers of its neighbours. Those of a road are its two ends.</summary>
    [JsonInclude] public List<int> connections { get; private set; } = [];

    /// <summary>As it was set. A road lies between its ends, whatever stands here.</summary>
    [JsonInclude] public Vector3 position { get; private set; }

    /// <summary>The last curve of a road, kept while its ends stay where they are.</summary>
    [JsonIgnore] internal BezierCurve? CacheCurve { get; set; }

    /// <summary>Moving a road moves both of its ends.</summary>
    [JsonIgnore]
    public Vector3 Position
    {
        get => type == NodeType.RoadConnectionNode ? RoadGenerator.RoadPosition(this, .5f) : position;
        set
        {
            if (type == NodeType.RoadConnectionNode)
            {
                var way = value - Position;
                foreach (var (end, _) in EnumerateConnections(NodeType.RoadNode))
                    end.Position += way;
            }
            else if (Vector3.DistanceSquared(position, value) > 1e-10f)
            {
                SetDirty();
                position = value with { Y = 0 };
                ResetCache();
            }
        }
    }

    /// <summary>A road needs two ends.</summary>
    [JsonIgnore] public bool IsValid => type != NodeType.RoadConnectionNode || EnumerateConnections(NodeType.RoadNode).Count() == 2;

    /// <summary>The number of a neighbour.</summary>
    public int this[int index] => connections[index];

    /// <summary>The nearest point of a grid that is turned by an eighth, to its lower side.</summary>
    public static Vector3 snap(Vector2 point)
    {
        const float Diagonal = .70710677f;
        float a = MathF.Floor((point.X - point.Y) * Diagonal * PositionSnap) / PositionSnap;
        float b = MathF.Floor((point.X + point.Y) * Diagonal * PositionSnap) / PositionSnap;
        return new((a + b) * Diagonal, 0, (b - a) * Diagonal);
    }

    /// <summary>The node behind one of the numbers.</summary>
    public Node? GetNeighbour(int index) => _owner?[connections[index]];

    public IEnumerable<Node?> EnumerateConnections() => connections.Select(id => _owner?[id]);

    /// <summary>Neighbours of one kind, each with its place among all.</summary>
    public IEnumerable<(Node node, int index)> EnumerateConnections(NodeType type)
    {
        for (int i = 0; i < connections.Count; i++)
            if (GetNeighbour(i) is { } node && node.type == type)
                yield return (node, i);
    }

    public void AddConnection(int nodeId, Node node)
    {
        if (connections.Contains(nodeId))
            return;
        connections.Add(nodeId);
        if (type == NodeType.CurbsideNode && node.type == NodeType.RoadConnectionNode)
        {
            var side = CurveExtensions.GetSide(RoadGenerator.RoadPosition(node, 1) - RoadGenerator.RoadPosition(node, 0));
            points = [new(Vector3.Dot(side, Position) > 0 ? 1 : -1, 0, 1)];
        }
        SetDirty();
    }

    internal void RemoveConnection(int nodeId)
    {
        if (connections.Remove(nodeId))
            SetDirty();
    }

    /// <summary>Another node has left the list: those behind it have moved up.</summary>
    internal void ForgetNode(int nodeId)
    {
        bool wasConnected = connections.Contains(nodeId);
        connections = [.. connections.Where(id => id != nodeId).Select(id => id > nodeId ? id - 1 : id)];
        if (wasConnected)
            SetDirty();
    }

    /// <summary>Gives a new node its first shape: a straight road, a square.</summary>
    public void Reset(CityBuilder builder)
    {
        if (type == NodeType.RoadConnectionNode)
        {
            var way = (builder[connections[1]]!.position - builder[connections[0]]!.position) * .1f;
            points = [way, -way];
        }
        else if (type == NodeType.AreaNode)
            points = [new(-.5f, 0, -.5f), new(.5f, 0, -.5f), new(.5f, 0, .5f), new(-.5f, 0, .5f)];
    }

    /// <summary>Where a road meets the crossroads at one of its ends, and in which direction it leaves it.</summary>
    /// <param name="end">0 or 1.</param>
    /// <returns>No node for anything that isn't a road between two others.</returns>
    public (Node? Node, Vector3 Position, Vector3 Tangent) GetRoadPosition(int end)
    {
        if (type != NodeType.RoadConnectionNode || end >= connections.Count || _owner?[connections[end]] is not { type: NodeType.RoadNode } node)
            return default;
        return (node, node.Position + points[end].Normalized() * node.size, points[end]);
    }

    /// <summary>What its neighbours show depends on it, too.</summary>
    public override void SetDirty()
    {
        foreach (var node in EnumerateConnections())
            node?.Polygon?.Dirty = true;
        base.SetDirty();
    }

    /// <summary>Kept until <see cref="DestroyPolygon"/>; none for what has no surface.</summary>
    public override CityPolygon? GetPolygon() => IsValid ? Polygon ??= CityPolygonCombiner.InstancePolygon(this) : null;

    public void DestroyPolygon()
    {
        Polygon?.DestroyPolygon();
        Polygon = null;
    }

    /// <summary>For another graph, in which its neighbours stand at the same places.</summary>
    public override Node Copy() => new(surf!, position, [.. connections]) { flags = flags, points = [.. points] };

    public void SetOwner(CityBuilder builder) => _owner = builder;

    public void ResetCache() => CacheCurve = null;
}
