namespace Corvane.World;

// Turns curves into points. Straight parts need only a few points.
public static partial class CurveExtensions
{
    /// <summary>The error that <see cref="IterateExt"/> allows when it simplifies a curve, as a fraction of its <c>step</c>.</summary>
    const float Tolerance = 1 / 30f;

    /// <summary>Returns points along the curve with their parameters, without leaving any out.</summary>
    /// <remarks>The step is their distance in world units. With 0, they are as close together as the curve allows.</remarks>
    public static IEnumerable<(Vector3 v, float t)> IterateRawWithT(this ICurve curve, float step, float startT, float finishT) =>
        curve.IterateT(step, startT, finishT).Select(t => (curve[t], t));

    /// <summary>Returns points along the curve. The straighter the curve and the larger the step, the fewer points are returned.</summary>
    /// <remarks>Here, the step isn't a distance, but determines how far the line between the points may be away from the curve.</remarks>
    public static IEnumerable<Vector3> Iterate(this ICurve curve, float step, float startT = 0, float finishT = 1) =>
        curve.IterateExt(step, startT, finishT).Select(sample => sample.v);

    /// <summary>Returns points along the curve with their parameters. The straighter the curve is, the fewer points are returned.</summary>
    /// <inheritdoc cref="Iterate"/>
    public static IEnumerable<(Vector3 v, float t)> IterateExt(this ICurve curve, float step, float startT = 0, float finishT = 1) =>
        Optimize(curve.IterateRawWithT(0, startT, finishT), step * Tolerance);

    public static IEnumerable<Vector3> Optimize(this IEnumerable<Vector3> points, float error) =>
        Optimize(points.Select(point => (point, 0)), error).Select(sample => sample.v);

    /// <summary>Simplifies a line: leaves out points that are at most <paramref name="error"/> away from the straight line between their neighbours.</summary>
    /// <remarks>If several points in a row are left out, the result can be further away from the first ones, because only the last one is compared.</remarks>
    public static IEnumerable<(Vector3 v, T data)> Optimize<T>(this IEnumerable<(Vector3 v, T data)> points, float error)
    {
        using var source = points.GetEnumerator();
        if (!source.MoveNext())
            yield break;
        var kept = source.Current;
        yield return kept;
        if (!source.MoveNext())
            yield break;
        var candidate = source.Current;
        while (source.MoveNext())
        {
            if (DistancePointToSegment(candidate.v, kept.v, source.Current.v) > error)
            {
                yield return candidate;
                kept = candidate;
            }
            candidate = source.Current;
        }
        yield return candidate;
    }

    /// <summary>Returns the convex outline around the curve, as seen from above.</summary>
    public static PointsCurve MakeConvexPolygon(this ICurve curve) =>
        new(curve.StartNode, curve.EndNode, [.. MeshUtils.MakeConvexPolygon([.. curve.Iterate(.1f)], new MeshUtils.QuickHullVector3())]);

    /// <summary>Returns the part of a sampled curve between two parameters, with interpolated points exactly at its ends.</summary>
    public static IEnumerable<(Vector3 v, float t)> Crop(this IEnumerable<(Vector3 v, float t)> samples, float fromT, float toT)
    {
        (Vector3 v, float t)? before = null;
        foreach (var sample in samples)
        {
            if (before is { } last && last.t < fromT && sample.t > fromT)
                yield return (Between(last, sample, fromT), fromT);
            if (sample.t > toT)
            {
                if (before is { } inside && inside.t < toT)
                    yield return (Between(inside, sample, toT), toT);
                yield break;
            }
            if (sample.t >= fromT)
                yield return sample;
            before = sample;
        }
    }

    /// <summary>Returns the point of a sampled curve at a parameter. Beyond the samples, returns the nearest end.</summary>
    public static Vector3 FindValue(this IEnumerable<(Vector3 v, float t)> samples, float t) =>
        samples.ToArray() is { Length: > 0 } points ? points.FindValue(t).position : default;

    /// <summary>Returns the point of a sampled curve at a parameter, and the direction of the curve there. There must be a sample.</summary>
    public static (Vector3 position, Vector3 direction) FindValue(this (Vector3 v, float t)[] samples, float t)
    {
        int last = samples.Length - 1;
        int next = Array.FindIndex(samples, sample => t < sample.t);
        // Before the first sample, the first segment counts, and after the last one, the last segment.
        int end = next < 0 ? last : Math.Min(Math.Max(next, 1), last);
        var (from, to) = (samples[Math.Max(0, end - 1)], samples[end]);
        return (Between(from, to, t), (to.v - from.v).Normalized());
    }

    public static float DistancePointToSegment(Vector3 point, Vector3 start, Vector3 end)
    {
        var offset = end - start;
        float length = offset.LengthSquared();
        float share = length > 0 ? Math.Clamp(Vector3.Dot(point - start, offset) / length, 0, 1) : 0;
        return Vector3.Distance(point, start + offset * share);
    }

    static Vector3 Between((Vector3 v, float t) from, (Vector3 v, float t) to, float t) =>
        to.t > from.t ? Vector3.Lerp(from.v, to.v, Math.Clamp((t - from.t) / (to.t - from.t), 0, 1)) : to.v;
}
