using Corvane.World;

namespace Corvane.Streets;

/// <summary>Finds paths along the streets, and the lanes on which they lead. All positions are relative to the <see cref="CityBuilder"/>.</summary>
public static class CityBuilderPathUtils
{
    /// <summary>Returns whether a node allows this kind of movement. A crossroads does if at least one of its roads does.</summary>
    public static bool Support(Node node, MovableMoveType moveType) => node.type switch
    {
        Node.NodeType.RoadConnectionNode => node.Desc<RoadConnectionDescription>()?.Support(moveType) == true,
        Node.NodeType.RoadNode => HasRoad(node, moveType),
        _ => false,
    };

    /// <summary>Returns whether the crossroads at both ends of a road allow this kind of movement.</summary>
    public static bool Support(ICurve curve, MovableMoveType moveType) =>
        curve is { StartNode: Node start, EndNode: Node end } && Support(start, moveType) && Support(end, moveType);

    /// <summary>Returns the distance from the centre of a road to the lane, in half road widths. It is negative, because all lanes are on the right.</summary>
    public static float GetPathOffset(MovableMoveType moveType, ICurve curve) => !Support(curve, moveType) ? 0 : moveType switch
    {
        MovableMoveType.Vehicle or MovableMoveType.Bicycle => -.5f,
        // Beside the road, on the pavement.
        MovableMoveType.Pedestrian => -1.4f,
        _ => 0,
    };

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
        var points = new List<Vector3>();
        for (int i = 0; i < roads.Count; i++)
        {
            points.AddRange(roads[i].IterateOffset(GetPathOffset(moveType, roads[i]), Spacing));
            if (i + 1 < roads.Count)
                AddTurn(points, moveType, roads[i], roads[i + 1]);
        }
        return [.. points];
    }

    static bool HasRoad(Node crossroads, MovableMoveType moveType) =>
        crossroads.EnumerateConnections(Node.NodeType.RoadConnectionNode).Any(road => Support(road.node, moveType));

    /// <summary>Adds the points that lead over a crossroads from one road to the next. If the path hardly bends there, it needs none.</summary>
    static void AddTurn(List<Vector3> points, MovableMoveType moveType, ICurve road, ICurve next)
    {
        // The smallest angles of a bend and of a turn back, in degrees.
        const float Bend = 30, Back = 130;
        Vector3 arrives = road.Direction(1), leaves = next.Direction(0);
        float angle = MathUtils.Rad2Deg(MathF.Acos(Math.Clamp(Vector3.Dot(arrives, leaves), -1, 1)));
        if (angle < Bend)
            return;
        Vector3 from = road.Offset(GetPathOffset(moveType, road), 1), to = next.Offset(GetPathOffset(moveType, next), 0);
        if (angle >= Back)
            AddTurnBack(points, from, to, arrives, (Node)road.EndNode!);
        else if (CurveExtensions.IntersectionOfTwoLines(from, arrives, to, -leaves) is { } corner)
            for (int i = 0; i < 10; i++)
                points.Add(MathUtils.QuadraticBezier(from, to, corner, i * .1f));
    }

    /// <summary>Adds a half circle around the centre of a crossroads, on which the path turns back.</summary>
    static void AddTurnBack(List<Vector3> points, Vector3 from, Vector3 to, Vector3 arrives, Node crossroads)
    {
        const float AngleStep = .4f;
        Vector3 side = (to - from).Normalized(), middle = crossroads.Position;
        float radius = CurveExtensions.IntersectionOfTwoLines(from, arrives, middle, -side) is { } begin ? Vector3.Distance(middle, begin) : crossroads.size;
        // The half circle begins at the lane on which the path arrives.
        float first = MathF.Atan2(-side.Z, -side.X);
        for (float angle = first; angle <= first + MathF.PI; angle += AngleStep)
            points.Add(middle + new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle)) * radius);
    }
}
