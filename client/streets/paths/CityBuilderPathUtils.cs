using Corvane.World;

namespace Corvane.Streets;

/// <summary>Finds paths along the streets, and the lanes on which they lead. All positions are relative to the <see cref="CityBuilder"/>.</summary>
public static class CityBuilderPathUtils
{
    /// <summary>The points of the path that <see cref="IteratePath"/> is creating. Reused, because a path can have hundreds of them.</summary>
    static readonly List<Vector3> s_points = [];

    /// <summary>Returns whether a node allows this kind of movement. A crossroads does if at least one of its roads does.</summary>
    public static bool Support(Node node, MovableMoveType moveType) => node.type switch
    {
        Node.NodeType.RoadConnectionNode => node.Desc<RoadConnectionDescription>()?.Support(moveType) == true,
        Node.NodeType.RoadNode => HasRoad(node, moveType),
        _ => false,
    };

    public static bool Support(ICurve curve, MovableMoveType moveType) =>
        curve is { StartNode: Node start, EndNode: Node end } && Support(start, moveType) && Support(end, moveType);

    /// <summary>Returns the distance from the centre of a road to the lane, in half road widths. It is negative, because all lanes are on the right.</summary>
    /// <returns>0 if one of the crossroads at the road's ends doesn't allow this kind of movement.</returns>
    public static float GetPathOffset(MovableMoveType moveType, ICurve curve)
    {
        const float Street = -.5f, Pavement = -1.4f;
        float lane = moveType == MovableMoveType.Pedestrian ? Pavement : Street;
        return Support(curve, moveType) ? lane : 0;
    }

    /// <summary>Returns an estimate for the length of a path between two crossroads: their distance in a straight line.</summary>
    public static float GetHeuristic(Node a, Node b) => Vector3.Distance(a.Position, b.Position);

    /// <summary>Returns the roads from one point to another, in the direction of travel. Empty if they aren't connected.</summary>
    public static IReadOnlyList<ICurve> FindPath(MovableMoveType moveType, CurvePoint fromPoint, CurvePoint toPoint)
    {
        bool isAheadOnSameRoad = fromPoint.Curve.Equals(toPoint.Curve) && fromPoint.T <= toPoint.T;
        return isAheadOnSameRoad
            ? [new RangeCurve(fromPoint.T, toPoint.T, fromPoint.Curve)]
            : RoadSearch.FindPath(moveType, fromPoint.EndRange, toPoint.StartRange);
    }

    /// <summary>Returns the points of the shortest path on its lane, with rounded corners. Empty if there is none.</summary>
    public static Vector3[] IteratePath(MovableMoveType moveType, CurvePoint from, CurvePoint to)
    {
        const float Spacing = .2f;
        var roads = FindPath(moveType, from, to);
        var points = s_points;
        points.Clear();
        for (int i = 0; i < roads.Count; i++)
        {
            if (i > 0)
                points.AddRange(RoadTurn.GetPoints(moveType, roads[i - 1], roads[i]));
            points.AddRange(roads[i].IterateOffset(GetPathOffset(moveType, roads[i]), Spacing));
        }
        return [.. points];
    }

    static bool HasRoad(Node crossroads, MovableMoveType moveType) =>
        crossroads.EnumerateConnections(Node.NodeType.RoadConnectionNode).Any(road => Support(road.node, moveType));
}
