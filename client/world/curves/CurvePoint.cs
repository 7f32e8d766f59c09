namespace Corvane.World;

/// <summary>The point of a road that is nearest to some place. The road is taken in the direction in which the place lies on its right.</summary>
public sealed class CurvePoint
{
    /// <param name="origin">The place.</param>
    /// <param name="curve">The road.</param>
    /// <param name="t">Where on the road.</param>
    public CurvePoint(Vector3 origin, ICurve curve, float t)
    {
        (Curve, T, Dir) = (curve, t, curve.Direction(t));
        if (Vector3.Dot(CurveExtensions.GetSide(origin - curve[t]), Dir) < 0)
            (Curve, T, Dir) = (curve.Reverse(), 1 - t, -Dir);
        StartRange = new(0, T, Curve);
        EndRange = new(T, 1, Curve);
    }

    public ICurve Curve { get; }

    public float T { get; }

    public Vector3 Dir { get; }

    /// <summary>The road up to the point.</summary>
    public RangeCurve StartRange { get; }

    /// <summary>The road from the point on.</summary>
    public RangeCurve EndRange { get; }

    /// <summary>Beside the road; negative on the side of the place.</summary>
    public Vector3 Offset(float offset) => Curve.Offset(offset, T);
}
