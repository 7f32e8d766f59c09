namespace Corvane.World;

/// <summary>Extension methods for curves: directions, parallel curves, points, crossings.</summary>
/// <remarks>Left and right are those of traffic that follows the curve.</remarks>
public static partial class CurveExtensions
{
    /// <summary>The direction of a curve at <c>t</c> is measured from <c>t - DirectionReach</c> to <c>t + DirectionReach</c>.</summary>
    const float DirectionReach = .05f;

    /// <summary>Returns the direction of the curve at a parameter, with length 1. Returns zero if the curve has no length there.</summary>
    public static Vector3 Direction(this ICurve curve, float t) =>
        (curve[Math.Clamp(t + DirectionReach, 0, 1)] - curve[Math.Clamp(t - DirectionReach, 0, 1)]).Normalized();

    /// <summary>Returns the horizontal direction to the left of the curve, with length 1.</summary>
    public static Vector3 Normalize(this ICurve curve, float t) => GetSide(curve.Direction(t));

    /// <summary>Returns a point to the left of the curve, or to its right if the offset is negative.</summary>
    /// <param name="offset">The distance from the curve. On a road, 1 is half the width of its narrower end. On all other curves, 1 is a world unit.</param>
    public static Vector3 Offset(this ICurve curve, float offset, float t)
    {
        float unit = curve is { StartNode: { } start, EndNode: { } end } ? MathF.Min(start.size, end.size) : 1;
        return curve[t] + curve.Normalize(t) * (offset * unit);
    }

    public static IEnumerable<Vector3> IterateOffset(this ICurve curve, float offset, float step) =>
        curve.IterateT(step, 0, 1).Select(t => curve.Offset(offset, t));

    /// <summary>Returns a parallel curve. The offset has the same meaning as in <see cref="Offset"/>.</summary>
    public static ICurve GetSide(this ICurve curve, float offset) => new ProcessingCurve(curve, (t, _) => curve.Offset(offset, t));

    /// <summary>Returns the convex outline around the curve, as seen from above.</summary>
    public static PointsCurve MakeConvexPolygon(this ICurve curve) =>
        new(curve.StartNode, curve.EndNode, [.. MeshUtils.MakeConvexPolygon([.. curve.Iterate(step: .1f)], new MeshUtils.QuickHullVector3())]);

    /// <summary>Returns a band along a part of the curve: points at both edges, and their distance from the start.</summary>
    /// <param name="radius">Half the width of the band, in world units.</param>
    /// <returns>The edges are named as seen against the direction of the curve: <c>right</c> is its left edge.</returns>
    public static IEnumerable<(Vector3 right, Vector3 left, float offset)> Stripe(this ICurve curve, float step, float fromT, float toT, float radius) =>
        curve.Stripe(curve.IterateExt(step, fromT, toT), radius).Select(edge => (edge.right, edge.left, edge.offset));

    /// <inheritdoc cref="Stripe(ICurve, float, float, float, float)"/>
    public static IEnumerable<(Vector3 right, Vector3 left, float offset, float t)> Stripe(
        this ICurve curve, IEnumerable<(Vector3 v, float t)> samples, float radius)
    {
        (Vector3 right, Vector3 left)? before = null;
        float offset = 0;
        foreach (var (point, t) in samples)
        {
            var side = curve.Normalize(t) * radius;
            var (right, left) = (point + side, point - side);
            // Measured along the longer edge, so that no texture is stretched in bends.
            if (before is { } last)
                offset += MathF.Max(Vector3.Distance(last.right, right), Vector3.Distance(last.left, left));
            before = (right, left);
            yield return (right, left, offset, t);
        }
    }

    /// <summary>Returns the horizontal direction to the left of another direction, with length 1.</summary>
    internal static Vector3 GetSide(Vector3 direction) => new Vector3(-direction.Z, 0, direction.X).Normalized();
}
