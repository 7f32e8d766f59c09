using Corvane.World;

namespace Corvane.Streets;

/// <summary>Tests the operations on curves while a scene is edited: finds where two curves cross, and cuts the first one there.</summary>
public sealed class BezierDebug : Component, IEditable
{
    /// <summary>How coarsely the curves are drawn. Smaller values keep more points.</summary>
    public float step { get; set; } = .1f;

    /// <summary>The first curve: its start, the control points after the start and before the end, and its end.</summary>
    public Vector3[] Points { get; set; } = [];

    /// <summary>The second curve, in the same format as <see cref="Points"/>.</summary>
    public Vector3[] Points2 { get; set; } = new Vector3[4];

    /// <summary>The curve parameter, from 0 to 1, at which <see cref="findValue"/> is calculated on the first curve.</summary>
    public float toT { get; set; }

    public Vector3[] cachePoints { get; private set; } = [];

    public Vector3[] cachePoints2 { get; private set; } = [];

    /// <summary>The points of the first curve up to the intersection, or all of them if the curves don't cross.</summary>
    public Vector3[] cropPoints { get; private set; } = [];

    public Vector3 findValue { get; private set; }

    public void DoValidate()
    {
        BezierCurve first = CreateCurve(Points), second = CreateCurve(Points2);
        cachePoints = [.. first.Iterate(step)];
        cachePoints2 = [.. second.Iterate(step)];
        var samples = first.IterateExt(step).ToArray();
        CrossroadsCityPolygon.FirstIntersection(samples, [.. second.IterateExt(step)], out float meeting);
        cropPoints = [.. samples.Crop(0, meeting).Select(sample => sample.v)];
        findValue = samples.AsEnumerable().FindValue(toT);
    }

    protected override void OnEnable()
    {
        if (Points.Length != 4)
            Points = new Vector3[4];
    }

    static BezierCurve CreateCurve(Vector3[] points) => new(null, null, points[0], points[3], points[1], points[2]);
}
