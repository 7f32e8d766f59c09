using Corvane.World;

namespace Corvane.Streets;

/// <summary>Finds the shortest paths along the streets. Vehicles and people can't turn around on a crosswalk.</summary>
public static class CityBuilderPathUtils
{
    /// <summary>A road on a path, in the direction of travel, with the crossroads at its end. <c>Cost</c> is the length of the path up to there.</summary>
    /// <remarks><c>Road</c> is null for the road on which the path begins.</remarks>
    sealed record Step(Node Node, Node? Road, ICurve Curve, Step? Before, float Cost);

    /// <summary>The collections of the previous search. They are reused, because vehicles search for paths all the time.</summary>
    [ThreadStatic] static Search? s_search;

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

    public static float GetHeuristic(Node a, Node b) => Vector3.Distance(a.Position, b.Position);

    /// <summary>Returns the roads from one point to another. Empty if they aren't connected.</summary>
    public static IReadOnlyList<ICurve> FindPath(MovableMoveType moveType, CurvePoint fromPoint, CurvePoint toPoint)
    {
        if (fromPoint.Curve.Equals(toPoint.Curve) && fromPoint.T <= toPoint.T)
            return [new RangeCurve(fromPoint.T, toPoint.T, fromPoint.Curve)];
        if (fromPoint.EndRange.EndNode is not Node start || toPoint.StartRange.StartNode is not Node target)
            return [];

        using var search = s_search ??= new();
        Step? refused = null;
        search.Add(new(start, null, fromPoint.EndRange, null, 0), estimate: 0);
        while (search.Open.TryDequeue(out var step, out _))
        {
            // The search can reach a crossroads once on each road, because the allowed turns depend on the road.
            if (step.Road != null && !search.Done.Add((step.Road, step.Node)))
                continue;
            if (step.Node == target)
            {
                if (CanTurn(step, toPoint.StartRange))
                    return GetChain(step, toPoint);
                refused ??= step;
            }
            AddNextSteps(search, step, moveType, target);
        }
        // If every path ends with a forbidden turn, the first one is used nevertheless.
        return refused == null ? [] : GetChain(refused, toPoint);
    }

    /// <summary>Returns the points of the shortest path, relative to the <see cref="CityBuilder"/> and with rounded corners. Empty if there is none.</summary>
    public static Vector3[] IteratePath(MovableMoveType moveType, CurvePoint from, CurvePoint to)
    {
        const float Spacing = .2f;
        var curves = FindPath(moveType, from, to);
        var points = new List<Vector3>();
        for (int i = 0; i < curves.Count; i++)
        {
            points.AddRange(curves[i].IterateOffset(GetPathOffset(moveType, curves[i]), Spacing));
            if (i + 1 < curves.Count)
                AddTurn(points, moveType, curves[i], curves[i + 1]);
        }
        return [.. points];
    }

    /// <summary>Adds all roads that can be taken after a step.</summary>
    static void AddNextSteps(Search search, Step step, MovableMoveType moveType, Node target)
    {
        for (int i = 0; i < step.Node.connections.Count; i++)
        {
            var road = step.Node.GetNeighbour(i);
            if (road is not { type: Node.NodeType.RoadConnectionNode } || !Support(road, moveType) || road.ToCurve() is not { } curve)
                continue;
            ICurve directed = curve.StartNode == step.Node ? curve : curve.Reverse();
            if (directed.EndNode is not Node neighbour || search.Done.Contains((road, neighbour)) || !CanTurn(step, directed))
                continue;
            float cost = step.Cost + curve.Length;
            search.Add(new(neighbour, road, directed, step, cost), estimate: cost + GetHeuristic(neighbour, target));
        }
    }

    static bool HasRoad(Node crossroads, MovableMoveType moveType)
    {
        for (int i = 0; i < crossroads.connections.Count; i++)
            if (crossroads.GetNeighbour(i) is { type: Node.NodeType.RoadConnectionNode } road && Support(road, moveType))
                return true;
        return false;
    }

    static bool CanTurn(Step step, ICurve next) =>
        step.Node.Polygon is not CrossroadsCityPolygon { Crosswalk: true } || Vector3.Dot(step.Curve.Direction(1), next.Direction(0)) > 0;

    static IReadOnlyList<ICurve> GetChain(Step last, CurvePoint toPoint)
    {
        List<ICurve> chain = [toPoint.StartRange];
        for (var step = last; step != null; step = step.Before)
            chain.Add(step.Curve);
        chain.Reverse();
        return chain;
    }

    /// <summary>Adds the points that lead over a crossroads from one road to the next.</summary>
    static void AddTurn(List<Vector3> points, MovableMoveType moveType, ICurve curve, ICurve next)
    {
        // The smallest angles of a bend and of a turn back, in degrees.
        const float Straight = 30, Back = 130;
        Vector3 comes = curve.Direction(1), leaves = next.Direction(0);
        float angle = MathUtils.Rad2Deg(MathF.Acos(Math.Clamp(Vector3.Dot(comes, leaves), -1, 1)));
        if (angle < Straight)
            return;
        Vector3 from = curve.Offset(GetPathOffset(moveType, curve), 1), to = next.Offset(GetPathOffset(moveType, next), 0);
        if (angle >= Back)
            AddTurnBack(points, from, to, comes, (Node)curve.EndNode!);
        else if (CurveExtensions.IntersectionOfTwoLines(from, comes, to, -leaves) is { } corner)
            for (int i = 0; i < 10; i++)
                points.Add(MathUtils.QuadraticBezier(from, to, corner, i * .1f));
    }

    /// <summary>Adds a half circle around the centre of a crossroads, on which vehicles turn back.</summary>
    static void AddTurnBack(List<Vector3> points, Vector3 from, Vector3 to, Vector3 comes, Node crossroads)
    {
        const float AngleStep = .4f;
        Vector3 side = (to - from).Normalized(), middle = crossroads.Position;
        float radius = CurveExtensions.IntersectionOfTwoLines(from, comes, middle, -side) is { } begin ? Vector3.Distance(middle, begin) : crossroads.size;
        // The circle begins at the lane on which the vehicle comes.
        float first = MathF.Atan2(-side.Z, -side.X);
        for (float angle = first; angle <= first + MathF.PI; angle += AngleStep)
            points.Add(middle + new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle)) * radius);
    }

    /// <summary>The collections that a search needs. Disposing empties them for the next search.</summary>
    sealed class Search : IDisposable
    {
        /// <summary>The number of steps that were added. It keeps steps of equal priority in order.</summary>
        int _added;

        /// <summary>The steps to examine, the most promising first.</summary>
        public PriorityQueue<Step, (float, int)> Open { get; } = new();

        /// <summary>The roads that were examined, each with the crossroads at which it ends in the direction of travel.</summary>
        public HashSet<(Node road, Node end)> Done { get; } = [];

        /// <summary>Adds a step to examine. The estimate is the length of the shortest path that could contain it.</summary>
        public void Add(Step step, float estimate) => Open.Enqueue(step, (estimate, _added++));

        /// <summary>Empties the collections, so that they don't keep old streets in memory.</summary>
        public void Dispose()
        {
            Open.Clear();
            Done.Clear();
            _added = 0;
        }
    }
}
