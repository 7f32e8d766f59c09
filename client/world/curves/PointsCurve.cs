namespace Corvane.World;

/// <summary>A line of straight segments. Its parameter is a fraction of its length.</summary>
public sealed class PointsCurve(ICurveNode? startNode, ICurveNode? endNode, Vector3[] points) : Curve<PointsCurve>(startNode, endNode)
{
    const float FinestStep = .01f;

    /// <summary>The corners of the line, including both ends. There is at least one.</summary>
    public Vector3[] Points { get; } = points;

    /// <summary>The point at a parameter. Parameters below 0 and above 1 give the ends.</summary>
    public override Vector3 this[float t]
    {
        get
        {
            float distance = Length * t;
            if (t <= 0 || Length <= 0)
                return Points[0];
            for (int i = 0; i < Points.Length - 1; i++)
            {
                float sector = SectorLength(i);
                if (distance <= sector)
                    return sector > 0 ? SectorLerp(i, distance / sector) : Points[i];
                distance -= sector;
            }
            return Points[^1];
        }
    }

    public float SectorLength(int index) => Vector3.Distance(Points[index], Points[index + 1]);

    public Vector3 SectorLerp(int index, float value) => Vector3.Lerp(Points[index], Points[index + 1], Math.Clamp(value, 0, 1));

    public override IEnumerable<float> IterateT(float step, float startT, float finishT)
    {
        float width = MathF.Max(Length > 0 ? step / Length : 1, FinestStep);
        float t = startT;
        for (; t < finishT; t += width)
            yield return t;
        yield return finishT;
    }

    /// <summary>Returns the length of the whole line. Measuring a part of it isn't supported.</summary>
    public override float GetLength(float startT, float finishT)
    {
        float length = 0;
        for (int i = 0; i < Points.Length - 1; i++)
            length += SectorLength(i);
        return length;
    }

    /// <inheritdoc cref="CurveExtensions.RemoveLoopFromCurves"/>
    public void RemoveLoopFromCurves() => CurveExtensions.RemoveLoopFromCurves(Points);

    public override PointsCurve Reverse() => new(EndNode, StartNode, [.. Points.Reverse()]);
}
