namespace Corvane.World;

/// <summary>The point of a road that is nearest to a position. The road's direction is chosen so that the position is on its right.</summary>
public sealed class CurvePoint
{
    /// <summary>Creates a point for a position beside a road. If the position is on its left, <see cref="Curve"/> is the reversed road.</summary>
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

    /// <summary>The part of the road from its start to the point.</summary>
    public RangeCurve StartRange { get; }

    /// <summary>The part of the road from the point to the road's end.</summary>
    public RangeCurve EndRange { get; }

    /// <inheritdoc cref="CurveExtensions.Offset"/>
    public Vector3 Offset(float offset) => Curve.Offset(offset, T);
}
