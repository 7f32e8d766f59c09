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

    /// <summary>Returns the normal of the curve: the horizontal direction to its left, with length 1.</summary>
    public static Vector3 Normalize(this ICurve curve, float t) => GetSide(curve.Direction(t));

    /// <summary>Returns a point to the left of the curve, or to its right if the offset is negative.</summary>
    /// <param name="offset">The distance from the curve. On a road, 1 is half the width of its narrower end. On all other curves, 1 is a world unit.</param>
    public static Vector3 Offset(this ICurve curve, float offset, float t) => curve[t] + curve.Normalize(t) * (offset * GetOffsetUnit(curve));

    /// <summary>Returns points of a parallel curve, from start to end. The offset has the same meaning as in <see cref="Offset"/>.</summary>
    /// <param name="step">The approximate distance between the points, in world units, measured on the original curve.</param>
    public static IEnumerable<Vector3> IterateOffset(this ICurve curve, float offset, float step) =>
        curve.IterateT(step, 0, 1).Select(t => curve.Offset(offset, t));

    /// <summary>Returns a parallel curve. The offset has the same meaning as in <see cref="Offset"/>.</summary>
    public static ICurve GetSide(this ICurve curve, float offset) => new ProcessingCurve(curve, (t, _) => curve.Offset(offset, t));

    /// <summary>Returns the convex outline around the curve, as seen from above.</summary>
    public static PointsCurve MakeConvexPolygon(this ICurve curve) =>
        new(curve.StartNode, curve.EndNode, [.. MeshUtils.MakeConvexPolygon([.. curve.Iterate(step: .1f)], new MeshUtils.QuickHullVector3())]);

    /// <summary>Returns the horizontal direction to the left of another one, with length 1.</summary>
    internal static Vector3 GetSide(Vector3 direction) => new Vector3(-direction.Z, 0, direction.X).Normalized();

    /// <summary>Returns the unit of offsets: half the width of a road at its narrower end, or 1 for other curves. Only roads have nodes.</summary>
    static float GetOffsetUnit(ICurve curve) => curve is { StartNode: { } start, EndNode: { } end } ? MathF.Min(start.size, end.size) : 1;
}
