using Corvane.World;

namespace Corvane.Streets;

// What only roads have: a curve between the two crossroads at their ends, which are their connections 0 and 1.
public sealed partial class Node
{
    /// <summary>The last curve that <see cref="ToCurve"/> has computed, or null. It is kept because searches for paths need it all the time.</summary>
    internal BezierCurve? CacheCurve { get; private set; }

    bool IsRoad => type == NodeType.RoadConnectionNode;

    /// <summary>Returns the curve of this road, relative to the <see cref="CityBuilder"/>. Null if this isn't a road between two crossroads.</summary>
    public BezierCurve? ToCurve()
    {
        // The distance in world units by which the ends must have moved before the curve is computed again.
        const float Moved = .02f;
        var (start, from, startTangent) = GetRoadPosition(0);
        var (end, to, endTangent) = GetRoadPosition(1);
        if (start == null || end == null)
            return null;
        bool isUnchanged = CacheCurve is { } known && Vector3.Distance(known.Start, from) + Vector3.Distance(known.End, to) < Moved;
        if (!isUnchanged)
            CacheCurve = new BezierCurve(start, end, from, to, from + startTangent, to + endTangent);
        return CacheCurve;
    }

    /// <summary>Makes <see cref="ToCurve"/> compute the curve again. Needed after any change except a movement, which it notices itself.</summary>
    public void ResetCache() => CacheCurve = null;

    /// <summary>Returns the start (0) or end (1) of this road: the node of the crossroads, the position at which the road leaves it, and the tangent.</summary>
    /// <returns>A null node if this isn't a road, or if it has lost that crossroads.</returns>
    public (Node? Node, Vector3 Position, Vector3 Tangent) GetRoadPosition(int end)
    {
        if (!IsRoad || end >= connections.Count || GetNeighbour(end) is not { type: NodeType.RoadNode } crossroads)
            return default;
        return (crossroads, crossroads.Position + points[end].Normalized() * crossroads.size, points[end]);
    }

    /// <summary>Returns 1 for a kerb on the left of this road, otherwise -1. Only exact for roads through the origin, but nothing depends on it.</summary>
    int GetSide(Vector3 kerb)
    {
        var direction = RoadGenerator.RoadPosition(this, 1) - RoadGenerator.RoadPosition(this, 0);
        return Vector3.Dot(CurveExtensions.GetSide(direction), kerb) > 0 ? 1 : -1;
    }

    /// <summary>Moves the crossroads at both ends, and with them the ends of all other roads there.</summary>
    void MoveRoad(Vector3 offset)
    {
        foreach (var (crossroads, _) in EnumerateConnections(NodeType.RoadNode))
            crossroads.Position += offset;
    }
}
