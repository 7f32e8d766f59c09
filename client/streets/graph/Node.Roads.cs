using Corvane.World;

namespace Corvane.Streets;

// What only roads have: a curve between the two crossroads at their ends, which are their connections 0 and 1.
public sealed partial class Node
{
    /// <summary>The last curve that <see cref="ToCurve"/> has computed, or null.</summary>
    internal BezierCurve? CacheCurve { get; private set; }

    bool IsRoad => type == NodeType.RoadConnectionNode;

    /// <summary>Returns the curve of this road, relative to the <see cref="CityBuilder"/>. Null if this isn't a road between two crossroads.</summary>
    public BezierCurve? ToCurve()
    {
        // The distance in world units by which the ends must have moved before the curve is computed again.
        const float Moved = .02f;
        var (start, from, leaves) = GetRoadPosition(0);
        var (end, to, comes) = GetRoadPosition(1);
        if (start == null || end == null)
            return null;
        if (CacheCurve is { } known && Vector3.Distance(known.Start, from) + Vector3.Distance(known.End, to) < Moved)
            return known;
        return CacheCurve = new BezierCurve(start, end, from, to, from + leaves, to + comes);
    }

    /// <summary>Makes <see cref="ToCurve"/> compute the curve again. Needed after a change of the tangents, which it doesn't notice.</summary>
    public void ResetCache() => CacheCurve = null;

    /// <summary>Returns the start (0) or end (1) of this road: the node of the crossroads, the position at which the road leaves it, and the tangent.</summary>
    /// <returns>A null node if this isn't a road, or if it has lost that crossroads.</returns>
    public (Node? Node, Vector3 Position, Vector3 Tangent) GetRoadPosition(int end)
    {
        if (!IsRoad || end >= connections.Count || GetNeighbour(end) is not { type: NodeType.RoadNode } crossroads)
            return default;
        return (crossroads, crossroads.Position + points[end].Normalized() * crossroads.size, points[end]);
    }

    /// <summary>Returns on which side of the road's direction a position lies, as seen from the origin: 1 for the left, -1 for the right.</summary>
    int GetSide(Vector3 position)
    {
        var direction = RoadGenerator.RoadPosition(this, 1) - RoadGenerator.RoadPosition(this, 0);
        return Vector3.Dot(CurveExtensions.GetSide(direction), position) > 0 ? 1 : -1;
    }

    void MoveRoad(Vector3 offset)
    {
        foreach (var (crossroads, _) in EnumerateConnections(NodeType.RoadNode))
            crossroads.Position += offset;
    }
}
