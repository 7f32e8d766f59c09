namespace Corvane.World;

/// <summary>A view of another curve in which only the part from <see cref="fromT"/> to <see cref="toT"/> is iterated and measured.</summary>
/// <remarks>All else is that of the whole curve. So the point at parameter 0 is the start of the whole curve, even if the part begins later.</remarks>
public sealed class RangeCurve(float fromT, float toT, ICurve curve) : Curve<RangeCurve>(curve.StartNode, curve.EndNode)
{
    public float fromT { get; } = fromT;

    public float toT { get; } = toT;

    public override Vector3 this[float t] => curve[t];

    /// <summary>Returns parameters of the whole curve for a section of the part, whose limits are fractions of the part.</summary>
    /// <remarks>The step shrinks with the part, so the points of a short part can be closer together.</remarks>
    public override IEnumerable<float> IterateT(float step, float startT, float finishT) =>
        curve.IterateT(step * (toT - fromT), ToWhole(startT), ToWhole(finishT));

    public override float GetLength(float startT, float finishT) => curve.GetLength(ToWhole(startT), ToWhole(finishT));

    public override RangeCurve Reverse() => new(1 - toT, 1 - fromT, curve.Reverse());

    float ToWhole(float fraction) => float.Lerp(fromT, toT, fraction);
}
