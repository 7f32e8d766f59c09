using Corvane.World;

namespace Corvane.Streets;

// What only roads have: a curve between the two crossroads at their ends.
public sealed partial class Node
{
    /// <summary>The indices of a road's two crossroads in <see cref="connections"/>, and of its tangents in <see cref="AreaNode.points"/>.</summary>
    const int Start = 0, End = 1;

    /// <summary>The last curve that <see cref="ToCurve"/> has computed, or null. It is kept because searches for paths need it all the time.</summary>
    internal BezierCurve? CacheCurve { get; private set; }

    bool IsRoad => type == NodeType.RoadConnectionNode;

    /// <summary>Returns the curve of this road, relative to the <see cref="CityBuilder"/>. Null if this isn't a road between two crossroads.</summary>
    /// <remarks>Follows the crossroads when they move. Other changes count when the streets are rebuilt, which calls <see cref="ResetCache"/>.</remarks>
    public BezierCurve? ToCurve()
    {
        var (start, from, startTangent) = GetRoadPosition(Start);
        var (end, to, endTangent) = GetRoadPosition(End);
        if (start == null || end == null)
            return null;
        // If both ends together have moved less than this, in world units, the known curve is still exact enough.
        const float Tolerance = .02f;
        if (CacheCurve == null || Vector3.Distance(CacheCurve.Start, from) + Vector3.Distance(CacheCurve.End, to) >= Tolerance)
            CacheCurve = new BezierCurve(start, end, from, to, from + startTangent, to + endTangent);
        return CacheCurve;
    }

    public void ResetCache() => CacheCurve = null;

    /// <summary>Returns the start (0) or end (1) of this road: the crossroads, the position at its rim where the road begins, and the tangent there.</summary>
    /// <returns>The tangent leads from the position to the curve's control point. The node is null if this isn't a road or has lost that crossroads.</returns>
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
