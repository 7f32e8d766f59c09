namespace Corvane.World;

/// <summary>A smooth line, bent by a tangent at each end.</summary>
public sealed class BezierCurve(ICurveNode? startNode, ICurveNode? endNode, Vector3 start, Vector3 end, Vector3 startTangent, Vector3 endTangent)
    : Curve<BezierCurve>(startNode, endNode)
{
    /// <summary>Chords by which its length is measured.</summary>
    const int Chords = 16;

    /// <summary>Parameters never lie closer together.</summary>
    const float FinestStep = .01f;

    public Vector3 Start { get; } = start;

    public Vector3 End { get; } = end;

    /// <summary>A point, not a direction. The line leaves its start towards it.</summary>
    public Vector3 StartTangent { get; } = startTangent;

    /// <summary>A point, not a direction. The line comes to its end from there.</summary>
    public Vector3 EndTangent { get; } = endTangent;

    public Vector3 StartTangentDir => StartTangent - Start;

    public Vector3 EndTangentDir => EndTangent - End;

    /// <summary>Goes on beyond both ends.</summary>
    public override Vector3 this[float t]
    {
        get
        {
            float rest = 1 - t;
            return rest * rest * rest * Start + 3 * rest * rest * t * StartTangent + 3 * rest * t * t * EndTangent + t * t * t * End;
        }
    }

    /// <summary>Wide steps where the line is short, narrow ones where it is long.</summary>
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
                // A last step that is much shorter than the others would show.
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
