using Corvane.World;

namespace Corvane.Streets;

/// <summary>Finds the shortest path from one road to another, crossroads by crossroads. Nobody can turn around on a crosswalk.</summary>
static class RoadSearch
{
    // Vehicles search for paths all the time, so all searches use the same collections. They are empty in between.

    /// <summary>The steps to examine, the most promising first. Equally promising ones stay in the order in which they were added.</summary>
    static readonly PriorityQueue<Step, (float estimate, int order)> Open = new();

    /// <summary>The roads that were examined, each with the crossroads at which it ends in the direction of travel.</summary>
    static readonly HashSet<(Node? road, Node end)> Done = [];

    static int s_added;

    /// <summary>A road on a path, in the direction of travel. The length is that of the path up to the road's end.</summary>
    /// <remarks>The first step has no <c>Road</c> and the length 0, because its curve is only a part of the road on which the path begins.</remarks>
    sealed record Step(Node? Road, ICurve Curve, Step? Before, float Length)
    {
        public Node End => (Node)Curve.EndNode!;
    }

    /// <summary>Returns all roads of the path, including the first and the last one. Empty if they aren't connected.</summary>
    public static IReadOnlyList<ICurve> FindPath(MovableMoveType moveType, ICurve first, ICurve last)
    {
        if (first.EndNode is not Node || last.StartNode is not Node target)
            return [];
        using var end = new Finally(Clear);
        Step? forbidden = null;
        Add(new(null, first, null, 0), target);
        while (Open.TryDequeue(out var step, out _))
        {
            // The search can reach a crossroads once on each road, because the allowed turns depend on the road.
            if (!Done.Add((step.Road, step.End)))
                continue;
            if (step.End == target)
            {
                if (CanTurn(step, last))
                    return GetRoads(step, last);
                forbidden ??= step;
            }
            AddNextSteps(step, moveType, target);
        }
        // If every path ends with a forbidden turn, the first one is used nevertheless.
        return forbidden == null ? [] : GetRoads(forbidden, last);
    }

    /// <summary>Adds all roads that can be taken after a step.</summary>
    static void AddNextSteps(Step step, MovableMoveType moveType, Node target)
    {
        foreach (var (road, _) in step.End.EnumerateConnections(Node.NodeType.RoadConnectionNode))
        {
            if (!CityBuilderPathUtils.Support(road, moveType) || road.ToCurve() is not { } curve)
                continue;
            var onwards = curve.StartNode == step.End ? curve : curve.Reverse();
            bool isDone = Done.Contains((road, (Node)onwards.EndNode!));
            if (!isDone && CanTurn(step, onwards))
                Add(new(road, onwards, step, step.Length + curve.Length), target);
        }
    }

    /// <summary>Adds a step to examine. The shorter the whole path over this road is likely to be, the earlier that happens.</summary>
    static void Add(Step step, Node target) => Open.Enqueue(step, (step.Length + CityBuilderPathUtils.GetHeuristic(step.End, target), s_added++));

    /// <summary>Returns whether the next road can be taken after a step. On a crosswalk, it must lead on forwards.</summary>
    static bool CanTurn(Step step, ICurve next)
    {
        bool isCrosswalk = step.End.Polygon is CrossroadsCityPolygon { Crosswalk: true };
        return !isCrosswalk || Vector3.Dot(step.Curve.Direction(1), next.Direction(0)) > 0;
    }

    static IReadOnlyList<ICurve> GetRoads(Step step, ICurve last)
    {
        List<ICurve> roads = [last];
        for (var at = step; at != null; at = at.Before)
            roads.Add(at.Curve);
        roads.Reverse();
        return roads;
    }

    /// <summary>Removes what the search has left, so that old streets don't stay in memory.</summary>
    static void Clear()
    {
        Open.Clear();
        Done.Clear();
        s_added = 0;
    }
}
