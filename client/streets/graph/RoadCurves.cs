using Corvane.World;

namespace Corvane.Streets;

public static class RoadCurves
{
    /// <summary>Returns the curve of a road. Null if the node isn't a road between two crossroads.</summary>
    public static BezierCurve? ToCurve(this Node? node)
    {
        const float Moved = .02f;
        if (node == null)
            return null;
        var (start, from, leaves) = node.GetRoadPosition(0);
        var (end, to, comes) = node.GetRoadPosition(1);
        if (start == null || end == null)
            return null;
        if (node.CacheCurve is { } known && Vector3.Distance(known.Start, from) + Vector3.Distance(known.End, to) < Moved)
            return known;
        return node.CacheCurve = new BezierCurve(start, end, from, to, from + leaves, to + comes);
    }
}
