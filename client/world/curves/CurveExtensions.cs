namespace Corvane.World;

/// <summary>Extension methods for curves: directions, parallel curves, points, crossings.</summary>
public static partial class CurveExtensions
{
    /// <summary>The direction of a curve at <c>t</c> is measured from <c>t - DirectionReach</c> to <c>t + DirectionReach</c>.</summary>
    const float DirectionReach = .05f;

    /// <summary>Returns the direction of the curve at a parameter, with length 1. Returns zero if the curve has no length there.</summary>
    public static Vector3 Direction(this ICurve curve, float t) =>
        (curve[Math.Clamp(t + DirectionReach, 0, 1)] - curve[Math.Clamp(t - DirectionReach, 0, 1)]).Normalized();

    /// <summary>Returns the direction from a corner of a line to the next one. At the end of an open line, returns the direction of its last segment.</summary>
    public static Vector3 Direction(this IReadOnlyList<Vector3> points, int index, bool loop)
    {
        var (from, to) = GetSegment(points, index, loop);
        return (to - from).Normalized();
    }

    public static float DistanceToNextPoint(this IReadOnlyList<Vector3> points, int index, bool loop)
    {
        var (from, to) = GetSegment(points, index, loop);
        return Vector3.Distance(from, to);
    }

    /// <summary>Returns the horizontal direction at a right angle to the curve, with length 1. Seen from above, it points to the left of the curve.</summary>
    public static Vector3 Normalize(this ICurve curve, float t) => GetSide(curve.Direction(t));

    /// <summary>Returns a point beside the curve: to its left, or to its right if the offset is negative.</summary>
    /// <remarks>The unit of the offset is half the road's width if the curve has nodes at both ends. For other curves, it is a world unit.</remarks>
    public static Vector3 Offset(this ICurve curve, float offset, float t)
    {
        if (curve is { StartNode: { } start, EndNode: { } end })
            offset *= MathF.Min(start.size, end.size);
        return curve[t] + curve.Normalize(t) * offset;
    }

    public static IEnumerable<Vector3> IterateOffset(this ICurve curve, float offset, float step) =>
        curve.IterateT(step, 0, 1).Select(t => curve.Offset(offset, t));

    /// <summary>Returns a parallel curve. The offset has the same meaning as in <see cref="Offset"/>.</summary>
    public static ICurve GetSide(this ICurve curve, float offset) => new ProcessingCurve(curve, (t, _) => curve.Offset(offset, t));

    /// <summary>Returns the convex outline around the curve, as seen from above.</summary>
    public static PointsCurve MakeConvexPolygon(this ICurve curve) =>
        new(curve.StartNode, curve.EndNode, [.. MeshUtils.MakeConvexPolygon([.. curve.Iterate(.1f)], new MeshUtils.QuickHullVector3())]);

    /// <summary>Returns a band along a part of the curve: points at both edges, and their distance from the start.</summary>
    /// <returns>Seen from above, the point named <c>right</c> is on the left of the curve.</returns>
    public static IEnumerable<(Vector3 right, Vector3 left, float offset)> Stripe(this ICurve curve, float step, float fromT, float toT, float radius) =>
        curve.Stripe(curve.IterateExt(step, fromT, toT), radius).Select(edge => (edge.right, edge.left, edge.offset));

    /// <inheritdoc cref="Stripe(ICurve, float, float, float, float)"/>
    public static IEnumerable<(Vector3 right, Vector3 left, float offset, float t)> Stripe(
        this ICurve curve, IEnumerable<(Vector3 v, float t)> samples, float radius)
    {
        (Vector3 right, Vector3 left, float offset)? before = null;
        foreach (var (point, t) in samples)
        {
            var side = curve.Normalize(t) * radius;
            var (right, left) = (point + side, point - side);
            // Measured along the longer edge, so that no texture is stretched in bends.
            float offset = before is { } last ? last.offset + MathF.Max(Vector3.Distance(last.right, right), Vector3.Distance(last.left, left)) : 0;
            before = (right, left, offset);
            yield return (right, left, offset, t);
        }
    }

    internal static Vector3 GetSide(Vector3 direction) => new Vector3(-direction.Z, 0, direction.X).Normalized();

    static (Vector3 from, Vector3 to) GetSegment(IReadOnlyList<Vector3> points, int index, bool loop)
    {
        int count = points.Count, first = index % count;
        if (loop)
            return (points[first], points[(first + 1) % count]);
        first = Math.Max(0, Math.Min(first, count - 2));
        return (points[first], points[Math.Min(first + 1, count - 1)]);
    }
}
