namespace Corvane.World;

// Turns curves into points. Straight parts need only a few points. A sample is such a point with its curve parameter.
public static partial class CurveExtensions
{
    /// <summary>The allowed distance between a curve and the lines that replace it, as a fraction of the <c>step</c> of <see cref="Iterate"/>.</summary>
    const float Tolerance = 1 / 30f;

    /// <summary>Returns samples at equal distances, also on straight parts.</summary>
    /// <param name="step">The distance in world units. With 0, the samples are as close together as the curve allows.</param>
    public static IEnumerable<(Vector3 v, float t)> IterateRawWithT(this ICurve curve, float step, float startT, float finishT) =>
        curve.IterateT(step, startT, finishT).Select(t => (curve[t], t));

    /// <summary>Returns as many points as are needed to draw the curve with straight lines.</summary>
    /// <param name="step">30 times the distance that the lines may have from the curve, in world units.</param>
    public static IEnumerable<Vector3> Iterate(this ICurve curve, float step, float startT = 0, float finishT = 1) =>
        curve.IterateExt(step, startT, finishT).Select(sample => sample.v);

    /// <summary>Does the same as <see cref="Iterate"/>, but returns samples.</summary>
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

    /// <summary>Returns the samples between two parameters, with interpolated ones exactly at these parameters.</summary>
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

    /// <summary>Returns the position at a parameter, interpolated between two samples. Beyond the samples, returns the nearest end.</summary>
    /// <returns>The position, and the direction of the curve there. It is zero if there is only one sample.</returns>
    public static (Vector3 position, Vector3 direction) FindValue(this (Vector3 v, float t)[] samples, float t)
    {
        if (samples is [var only])
            return (only.v, default);
        int next = Array.FindIndex(samples, sample => t < sample.t);
        int end = next < 0 ? samples.Length - 1 : Math.Max(next, 1);
        var (from, to) = (samples[end - 1], samples[end]);
        return (Between(from, to, t), (to.v - from.v).Normalized());
    }

    /// <summary>Does the same without the direction. Without samples, the position is zero.</summary>
    public static Vector3 FindValue(this IEnumerable<(Vector3 v, float t)> samples, float t) =>
        samples.ToArray() is { Length: > 0 } all ? all.FindValue(t).position : default;

    static Vector3 Between((Vector3 v, float t) from, (Vector3 v, float t) to, float t) =>
        to.t > from.t ? Vector3.Lerp(from.v, to.v, Math.Clamp((t - from.t) / (to.t - from.t), 0, 1)) : to.v;
}
