using System.Text.Json.Serialization;
using Corvane.World;

namespace Corvane.Streets;

/// <summary>A node of the town's road graph: a crossroads, the road between two of them, or a paved area.</summary>
/// <remarks>The surface (<see cref="AreaNode.surf"/>) determines the type. Two other parts contain the neighbours, and what only roads have.</remarks>
public sealed partial class Node : AreaNode, ICurveNode
{
    /// <summary>The types of surfaces and of their nodes. Kerbs and markings are drawn together with roads, so nodes of these types aren't drawn.</summary>
    public enum NodeType
    {
        /// <summary>Not used: no surface has this type.</summary>
        SimpleNode,

        /// <summary>A paved area, whose <see cref="AreaNode.points"/> are its outline.</summary>
        AreaNode,

        /// <summary>A crossroads, the end of a road, or a point that joins two parts of a road.</summary>
        RoadNode,

        /// <summary>The road between two <see cref="RoadNode"/>s. Its <see cref="AreaNode.points"/> are the tangents at both ends.</summary>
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

        /// <summary>The surface isn't drawn.</summary>
        HideNode = 4,

        /// <summary>The crossroads has no crosswalk.</summary>
        HideDecorator = 8,

        HideCurbside = HideLeftCurbside | HideRightCurbside,
        HideAll = HideCurbside | HideNode,
    }

    /// <summary>The number of cells of the editing grid per world unit.</summary>
    public const int PositionSnap = 5;

    [JsonConstructor]
    Node() { }

    public Node(SurfaceDescription desc, Vector3 position) => (surf, this.position) = (desc, position);

    /// <summary>The stored value of <see cref="Position"/>. Read that property instead: roads ignore this value, because they follow their ends.</summary>
    [JsonInclude] Vector3 position { get; set; }

    /// <summary>The position relative to the <see cref="CityBuilder"/>. For a road, this is its middle, and setting it moves both ends.</summary>
    [JsonIgnore]
    public Vector3 Position
    {
        get => IsRoad ? RoadGenerator.RoadPosition(this, .5f) : position;
        set
        {
            const float SquaredRoundingError = 1e-10f;
            // The streets are flat.
            value.Y = 0;
            if (IsRoad)
                MoveRoad(value - Position);
            else if (Vector3.DistanceSquared(position, value) > SquaredRoundingError)
            {
                position = value;
                SetDirty();
            }
        }
    }

    /// <summary>Whether the node can be drawn. False for a road that has lost one of its two crossroads.</summary>
    [JsonIgnore] public bool IsValid => !IsRoad || EnumerateConnections(NodeType.RoadNode).Count() == 2;

    /// <summary>Rounds a position on the ground (x, z) down to the editing grid, which is rotated by 45 degrees.</summary>
    public static Vector3 snap(Vector2 point)
    {
        const float Cos45 = .70710677f;
        // The distances along the axes of the grid: columns lead in the direction (1, -1), and rows in the direction (1, 1).
        float column = MathF.Floor((point.X - point.Y) * Cos45 * PositionSnap) / PositionSnap;
        float row = MathF.Floor((point.X + point.Y) * Cos45 * PositionSnap) / PositionSnap;
        return new((column + row) * Cos45, 0, (row - column) * Cos45);
    }

    /// <summary>Sets the initial points: a straight line between the two neighbours for a road, or a small arch for an area.</summary>
    public void Reset(CityBuilder builder)
    {
        if (IsRoad)
        {
            // Short tangents that point at each other make a straight line.
            var tangent = (builder[connections[End]]!.Position - builder[connections[Start]]!.Position) * .1f;
            points = [tangent, -tangent];
        }
        else if (type == NodeType.AreaNode)
            points = [new(-.5f, 0, -.5f), new(.5f, 0, -.5f), new(.5f, 0, .5f), new(-.5f, 0, .5f)];
    }

    /// <summary>Marks the node as changed, together with its neighbours, whose shape depends on it.</summary>
    public override void SetDirty()
    {
        foreach (var node in EnumerateConnections())
            node.Polygon?.Dirty = true;
        base.SetDirty();
    }

    /// <summary>Returns the polygon that draws the node, or null if there is nothing to draw. It is kept until <see cref="DestroyPolygon"/>.</summary>
    public override CityPolygon? GetPolygon() => IsValid ? Polygon ??= CityPolygonCombiner.InstancePolygon(this) : null;

    /// <summary>Removes what draws the node. Called when the node leaves the graph, and when the graph is destroyed.</summary>
    public void DestroyPolygon()
    {
        Polygon?.DestroyPolygon();
        Polygon = null;
    }

    /// <summary>Creates a copy for another graph, in which the neighbours have the same indices.</summary>
    public override Node Copy() => new(surf!, position) { connections = [.. connections], flags = flags, points = [.. points] };
}
