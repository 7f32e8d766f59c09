namespace Corvane.World;

// Finds where a curve crosses other curves. For the search, all curves are approximated by straight pieces (chords).
// FirstIntersection finds one crossing, and Intersection cuts the curve at all of them. With two points, Intersection tests a segment instead.
public static partial class CurveExtensions
{
    /// <summary>Finds the first crossing with another curve.</summary>
    /// <param name="step">The length of the chords of this curve, in world units. The other curve has chords of one world unit.</param>
    /// <param name="resultT">The parameter of the crossing on this curve, or 0 if there is none.</param>
    /// <returns>Whether there is a crossing.</returns>
    public static bool FirstIntersection(this ICurve curve, ICurve second, float step, out float resultT)
    {
        float? first = curve.IterateCrossings([second], step).Select(t => (float?)t).FirstOrDefault();
        resultT = first ?? 0;
        return first != null;
    }

    /// <summary>Tries several curves in their order, and finds the crossing with the first one that crosses this curve. It isn't always the nearest.</summary>
    /// <inheritdoc cref="FirstIntersection(ICurve, ICurve, float, out float)"/>
    /// <param name="curves">The other curves. Those with the same start and end as this one are ignored.</param>
    public static bool FirstIntersection(this ICurve curve, IEnumerable<ICurve> curves, float step, out float resultT)
    {
        foreach (var other in curves)
            if (!other.Equals(curve) && curve.FirstIntersection(other, step, out resultT))
                return true;
        resultT = 0;
        return false;
    }

    /// <summary>Cuts the curve wherever another one crosses it, and returns the pieces. Returns the curve itself if there is no crossing.</summary>
    public static IEnumerable<ICurve> Intersection(this ICurve curve, ICurve second, float step) => curve.Intersection([second], step);

    /// <inheritdoc cref="Intersection(ICurve, ICurve, float)"/>
    public static IEnumerable<ICurve> Intersection(this ICurve curve, IReadOnlyList<ICurve> curves, float step)
    {
        float from = 0;
        foreach (float crossing in curve.IterateCrossings(curves, step))
        {
            // Two neighbouring chords can both find a crossing at their common end.
            if (crossing - from < .001f)
                continue;
            yield return new RangeCurve(from, crossing, curve);
            from = crossing;
        }
        yield return from > 0 ? new RangeCurve(from, 1, curve) : curve;
    }

    /// <summary>Returns whether a segment crosses the curve, and the curve's parameter at the first crossing. Without a crossing, it is NaN.</summary>
    public static bool Intersection(this ICurve curve, Vector3 p1, Vector3 p2, out float resultT)
    {
        resultT = float.NaN;
        foreach (var (from, to) in curve.IterateChords(1))
            if (IntersectionOfTwoSegments(p1, p2, curve[from], curve[to], out var crossing))
            {
                resultT = curve.Refine(crossing, from, to);
                return true;
            }
        return false;
    }

    /// <summary>Returns the parameters at which other curves cross this one, in ascending order. If this curve is among the others, it is ignored.</summary>
    /// <remarks>If another curve crosses the same chord several times, only one of these crossings is found.</remarks>
    static IEnumerable<float> IterateCrossings(this ICurve curve, IReadOnlyList<ICurve> curves, float step)
    {
        foreach (var (from, to) in curve.IterateChords(step))
        {
            var crossings = new List<float>();
            foreach (var other in curves)
                if (!ReferenceEquals(other, curve) && other.Intersection(curve[from], curve[to], out float t))
                    crossings.Add(curve.Refine(other[t], from, to));
            foreach (float crossing in crossings.Order())
                yield return crossing;
        }
    }

    /// <summary>Returns the parameters at both ends of each chord.</summary>
    static IEnumerable<(float from, float to)> IterateChords(this ICurve curve, float step)
    {
        float[] ends = [0, .. curve.IterateT(step, 0, 1)];
        return ends.Zip(ends.Skip(1));
    }

    /// <summary>Returns the parameter within a chord at which the curve itself, not the chord, is nearest to the crossing.</summary>
    static float Refine(this ICurve curve, Vector3 crossing, float from, float to) => curve.NearInRange(crossing, from, to, steps: 5, depth: 1);
}
