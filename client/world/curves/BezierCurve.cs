namespace Corvane.World;

/// <summary>A smooth curve between two points. Each end has a control point, called its tangent, that bends the curve.</summary>
public sealed class BezierCurve(ICurveNode? startNode, ICurveNode? endNode, Vector3 start, Vector3 end, Vector3 startTangent, Vector3 endTangent)
    : Curve<BezierCurve>(startNode, endNode)
{
    /// <summary>The number of straight pieces by which the length is measured.</summary>
    const int Chords = 16;

    /// <summary>The minimum distance between two points of <see cref="IterateT"/>, in world units, and the minimum difference of their parameters.</summary>
    const float FinestStep = .01f;

    public Vector3 Start { get; } = start;

    public Vector3 End { get; } = end;

    /// <summary>The control point of the start, as a position (not a direction).</summary>
    public Vector3 StartTangent { get; } = startTangent;

    /// <summary>The control point of the end, as a position (not a direction).</summary>
    public Vector3 EndTangent { get; } = endTangent;

    public Vector3 StartTangentDir => StartTangent - Start;

    public Vector3 EndTangentDir => EndTangent - End;

    /// <summary>The point at a parameter. Parameters below 0 and above 1 continue the curve beyond its ends.</summary>
    public override Vector3 this[float t]
    {
        get
        {
            float rest = 1 - t;
            return rest * rest * rest * Start + 3 * rest * rest * t * StartTangent + 3 * rest * t * t * EndTangent + t * t * t * End;
        }
    }

    /// <inheritdoc/>
    /// <remarks>The difference between the parameters adapts to the curve, so that the points are evenly spaced.</remarks>
    public override IEnumerable<float> IterateT(float step, float startT, float finishT)
    {
        const int MostRefinements = 8;
        step = MathF.Max(step, FinestStep);
        yield return startT;
        float width = .5f, t = startT;
        while (t < finishT)
        {
            float length = Step(t, t + width);
            for (int i = 0; i < MostRefinements && length > step; i++)
            {
                width = MathF.Max(step * width / length, FinestStep);
                length = Step(t, t + width);
            }
            if (finishT - t < 3 * width)
            {
                // Two equal steps, since a last step that is much shorter than the others would be visible.
                yield return (t + finishT) / 2;
                yield return finishT;
                yield break;
            }
            t = MathF.Min(t + width, finishT);
            yield return t;
            if (step / length > 4)
                width *= 2;
        }
    }

    public override float GetLength(float startT, float finishT)
    {
        float length = 0;
        for (int i = 0; i < Chords; i++)
            length += Step(float.Lerp(startT, finishT, i / (float)Chords), float.Lerp(startT, finishT, (i + 1) / (float)Chords));
        return length;
    }

    public override BezierCurve Reverse() => new(EndNode, StartNode, End, Start, EndTangent, StartTangent);

    float Step(float t1, float t2) => Vector3.Distance(this[t1], this[t2]);
}
