namespace Corvane.World;

/// <summary>A part of another curve, whose parameters it keeps: its points lie between <paramref name="fromT"/> and <paramref name="toT"/>, not between 0 and 1.</summary>
public sealed class RangeCurve(float fromT, float toT, ICurve curve) : Curve<RangeCurve>(curve.StartNode, curve.EndNode)
{
    public float fromT { get; } = fromT;

    public float toT { get; } = toT;

    public override Vector3 this[float t] => curve[t];

    /// <param name="step">A share of the part, as both ends are.</param>
    /// <param name="startT">0 for all of it.</param>
    /// <param name="finishT">1 for all of it.</param>
    public override IEnumerable<float> IterateT(float step, float startT, float finishT) =>
        curve.IterateT((toT - fromT) * step, At(startT), At(finishT));

    public override float GetLength(float startT, float finishT) => curve.GetLength(At(startT), At(finishT));

    public override RangeCurve Reverse() => new(1 - toT, 1 - fromT, curve.Reverse());

    float At(float share) => float.Lerp(fromT, toT, share);
}
