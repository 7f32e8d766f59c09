using Corvane.World;

namespace Corvane.Streets;

// What only roads have: a curve between the two crossroads at their ends, which are their connections 0 and 1.
// The points of a road are the tangents at these ends. Each leads away from its crossroads, to the control point of the curve.
public sealed partial class Node
{
    /// <summary>The last curve that <see cref="ToCurve"/> has computed, or null. It is kept because searches for paths need it all the time.</summary>
    internal BezierCurve? CacheCurve { get; private set; }

    bool IsRoad => type == NodeType.RoadConnectionNode;

    /// <summary>Returns the curve of this road, relative to the <see cref="CityBuilder"/>. Null if this isn't a road between two crossroads.</summary>
    /// <remarks>Follows the crossroads when they move. Other changes count when the streets are rebuilt, which calls <see cref="ResetCache"/>.</remarks>
    public BezierCurve? ToCurve()
    {
        var (start, from, startTangent) = GetRoadPosition(0);
        var (end, to, endTangent) = GetRoadPosition(1);
        if (start == null || end == null)
            return null;
        // Smaller movements of both ends together, in world units, don't count.
        const float Movement = .02f;
        if (CacheCurve == null || Vector3.Distance(CacheCurve.Start, from) + Vector3.Distance(CacheCurve.End, to) >= Movement)
            CacheCurve = new BezierCurve(start, end, from, to, from + startTangent, to + endTangent);
        return CacheCurve;
    }

    public void ResetCache() => CacheCurve = null;

    /// <summary>Returns the start (0) or end (1) of this road: the crossroads, the position at its rim where the road begins, and the tangent there.</summary>
    /// <returns>A null node if this isn't a road, or if it has lost that crossroads.</returns>
    public (Node? Node, Vector3 Position, Vector3 Tangent) GetRoadPosition(int end)
    {
        if (!IsRoad || end >= connections.Count || GetNeighbour(end) is not { type: NodeType.RoadNode } crossroads)
            return default;
        var tangent = points[end];
        return (crossroads, crossroads.Position + tangent.Normalized() * crossroads.size, tangent);
    }

    /// <summary>Moves the crossroads at both ends, and with them the ends of all other roads there.</summary>
    void MoveRoad(Vector3 offset)
    {
        foreach (var (crossroads, _) in EnumerateConnections(NodeType.RoadNode))
            crossroads.Position += offset;
    }
}
