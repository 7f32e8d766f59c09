using Corvane.World;

namespace Corvane.Streets;

/// <summary>Tries out the operations on curves: lay out two of them in a scene that is edited, and see where they meet and how the first one is cut there.</summary>
public sealed class BezierDebug : Component, IEditable
{
    /// <summary>Between two points of a line.</summary>
    public float step { get; set; } = .1f;

    /// <summary>Start, the tangent points after it and before the end, end.</summary>
    public Vector3[] Points { get; set; } = [];

    /// <summary>The curve that crosses the first one.</summary>
    public Vector3[] Points2 { get; set; } = new Vector3[4];

    /// <summary>Where on the first curve <see cref="findValue"/> lies, from 0 to 1.</summary>
    public float toT { get; set; }

    public Vector3[] cachePoints { get; private set; } = [];

    public Vector3[] cachePoints2 { get; private set; } = [];

    /// <summary>The first curve as far as the second one, or all of it.</summary>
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
