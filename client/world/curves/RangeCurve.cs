namespace Corvane.World;

/// <summary>A part of another curve. Its parameter runs from <paramref name="fromT"/> to <paramref name="toT"/>, as on that curve, not from 0 to 1.</summary>
public sealed class RangeCurve(float fromT, float toT, ICurve curve) : Curve<RangeCurve>(curve.StartNode, curve.EndNode)
{
    public float fromT { get; } = fromT;

    public float toT { get; } = toT;

    public override Vector3 this[float t] => curve[t];

    /// <summary>Returns parameters of the original curve for a section of the range, which is given in fractions of the range.</summary>
    /// <remarks>The step is only the distance of the points if the range covers the whole curve. In a shorter range, points are closer.</remarks>
    public override IEnumerable<float> IterateT(float step, float startT, float finishT) =>
        curve.IterateT((toT - fromT) * step, At(startT), At(finishT));

    public override float GetLength(float startT, float finishT) => curve.GetLength(At(startT), At(finishT));

    public override RangeCurve Reverse() => new(1 - toT, 1 - fromT, curve.Reverse());

    float At(float share) => float.Lerp(fromT, toT, share);
}
