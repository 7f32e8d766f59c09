namespace Corvane.World;

// Turns curves into samples, simplifies and searches them, and widens them to bands. A sample is a point of a curve (v) with its parameter (t).
public static partial class CurveExtensions
{
    /// <summary>Returns samples at equal distances, also on straight parts.</summary>
    /// <param name="step">The distance in world units. With 0, the samples are as close together as the curve allows.</param>
    public static IEnumerable<(Vector3 v, float t)> IterateRawWithT(this ICurve curve, float step, float startT, float finishT) =>
        curve.IterateT(step, startT, finishT).Select(t => (curve[t], t));

    /// <summary>Returns only as many samples as are needed to draw the curve with straight lines.</summary>
    /// <param name="step">The coarseness, not the distance of the samples. The lines may be about a thirtieth of it away from the curve.</param>
    public static IEnumerable<(Vector3 v, float t)> IterateExt(this ICurve curve, float step, float startT = 0, float finishT = 1) =>
        curve.IterateRawWithT(0, startT, finishT).Optimize(error: step * (1 / 30f));

    /// <summary>Does the same as <see cref="IterateExt"/>, but returns only the points.</summary>
    /// <inheritdoc cref="IterateExt"/>
    public static IEnumerable<Vector3> Iterate(this ICurve curve, float step, float startT = 0, float finishT = 1) =>
        curve.IterateExt(step, startT, finishT).Select(sample => sample.v);

    /// <summary>Simplifies a line: leaves out points that are at most <paramref name="error"/> away from the straight line between their neighbours.</summary>
    /// <remarks>If several points in a row are left out, the result can be further away from the first ones, because only the last one is compared.</remarks>
    public static IEnumerable<(Vector3 v, T data)> Optimize<T>(this IEnumerable<(Vector3 v, T data)> points, float error)
    {
        (Vector3 v, T data)? kept = null, candidate = null;
        foreach (var next in points)
        {
            // The first point is always kept.
            if (candidate is { } point && (kept == null || DistancePointToSegment(point.v, kept.Value.v, next.v) > error))
            {
                yield return point;
                kept = point;
            }
            candidate = next;
        }
        if (candidate is { } last)
            yield return last;
    }

    public static IEnumerable<Vector3> Optimize(this IEnumerable<Vector3> points, float error) =>
        points.Select(point => (point, 0)).Optimize(error).Select(sample => sample.v);

    /// <summary>Returns the samples between two parameters. Where a limit is between two samples, adds an interpolated one.</summary>
    /// <param name="samples">The samples in the order of their parameters.</param>
    public static IEnumerable<(Vector3 v, float t)> Crop(this IEnumerable<(Vector3 v, float t)> samples, float fromT, float toT)
    {
        (Vector3 v, float t)? before = null;
        foreach (var sample in samples)
        {
            if (before?.t < fromT && fromT < sample.t)
                yield return (Interpolate(before.Value, sample, fromT), fromT);
            if (before?.t < toT && toT < sample.t)
                yield return (Interpolate(before.Value, sample, toT), toT);
            if (sample.t > toT)
                yield break;
            if (sample.t >= fromT)
                yield return sample;
            before = sample;
        }
    }

    /// <summary>Returns the position at a parameter, interpolated between two samples. Beyond them, returns the nearest end. There must be a sample.</summary>
    /// <returns>The position, and the direction of the curve there. It is zero if there is only one sample.</returns>
    public static (Vector3 position, Vector3 direction) FindValue(this (Vector3 v, float t)[] samples, float t)
    {
        if (samples is [var only])
            return (only.v, default);
        int next = Array.FindIndex(samples, sample => t < sample.t);
        // Beyond the samples, the first or the last two of them are used.
        int end = next < 0 ? samples.Length - 1 : Math.Max(next, 1);
        var (from, to) = (samples[end - 1], samples[end]);
        return (Interpolate(from, to, t), (to.v - from.v).Normalized());
    }

    /// <summary>Returns only the position at a parameter, for samples that aren't in an array. Without samples, returns zero.</summary>
    public static Vector3 FindValue(this IEnumerable<(Vector3 v, float t)> samples, float t) =>
        samples.ToArray() is { Length: > 0 } all ? all.FindValue(t).position : default;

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

    static Vector3 Interpolate((Vector3 v, float t) from, (Vector3 v, float t) to, float t) =>
        to.t > from.t ? Vector3.Lerp(from.v, to.v, Math.Clamp((t - from.t) / (to.t - from.t), 0, 1)) : to.v;
}
