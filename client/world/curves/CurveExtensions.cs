namespace Corvane.World;

/// <summary>Directions of curves, and lines beside them.</summary>
public static partial class CurveExtensions
{
    /// <summary>Half the part of a curve over which its direction is measured.</summary>
    const float DirectionReach = .05f;

    /// <summary>The result has length 1. It is zero where the curve stands still.</summary>
    public static Vector3 Direction(this ICurve curve, float t) =>
        (curve[Math.Clamp(t + DirectionReach, 0, 1)] - curve[Math.Clamp(t - DirectionReach, 0, 1)]).Normalized();

    /// <summary>The direction from a corner of a line to the next one. The last corner of an open line keeps the direction of the one before it.</summary>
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

    /// <summary>Level and square to the curve, on its left as seen from above.</summary>
    public static Vector3 Normalize(this ICurve curve, float t) => GetSide(curve.Direction(t));

    /// <summary>A point beside the curve.</summary>
    /// <param name="curve">A road with nodes, or any other line.</param>
    /// <param name="offset">In half widths of a road, in units of the world for other lines.</param>
    /// <param name="t">Where along the curve.</param>
    public static Vector3 Offset(this ICurve curve, float offset, float t)
    {
        if (curve is { StartNode: { } start, EndNode: { } end })
            offset *= MathF.Min(start.size, end.size);
        return curve[t] + curve.Normalize(t) * offset;
    }

    public static IEnumerable<Vector3> IterateOffset(this ICurve curve, float offset, float step) =>
        curve.IterateT(step, 0, 1).Select(t => curve.Offset(offset, t));

    /// <summary>The line that runs beside it.</summary>
    public static ICurve GetSide(this ICurve curve, float offset) => new ProcessingCurve(curve, (t, _) => curve.Offset(offset, t));

    /// <summary>A band of even width along the curve: the points at both of its edges, and how far along it they lie.</summary>
    /// <param name="curve">Its middle.</param>
    /// <param name="step">Coarser for larger steps.</param>
    /// <param name="fromT">Where it begins.</param>
    /// <param name="toT">Where it ends.</param>
    /// <param name="radius">Half its width.</param>
    public static IEnumerable<(Vector3 right, Vector3 left, float offset)> Stripe(this ICurve curve, float step, float fromT, float toT, float radius)
    {
        (Vector3 right, Vector3 left, float offset)? before = null;
        foreach (var (point, t) in curve.IterateExt(step, fromT, toT))
        {
            var side = curve.Normalize(t) * radius;
            var (right, left) = (point + side, point - side);
            // The longer edge, so that a texture isn't stretched in bends.
            float offset = before is { } last ? last.offset + MathF.Max(Vector3.Distance(last.right, right), Vector3.Distance(last.left, left)) : 0;
            before = (right, left, offset);
            yield return (right, left, offset);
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
