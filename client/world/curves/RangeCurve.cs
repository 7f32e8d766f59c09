namespace Corvane.World;

/// <summary>A part of another curve, between two of its parameters. Points keep the parameters that they have on the whole curve.</summary>
/// <remarks>
/// The indexer therefore accepts each parameter that <see cref="IterateT"/> returns, and parameter 0 is the start of the whole curve. Only the limits for
/// <see cref="IterateT"/> and <see cref="GetLength"/> are fractions of the part: callers pass 0 and 1 to iterate or measure all of it.
/// </remarks>
public sealed class RangeCurve(float fromT, float toT, ICurve curve) : Curve<RangeCurve>(curve.StartNode, curve.EndNode)
{
    public float fromT { get; } = fromT;

    public float toT { get; } = toT;

    public override Vector3 this[float t] => curve[t];

    /// <summary>Returns parameters of the whole curve for a section of the part. The limits of the section are fractions of the part.</summary>
    /// <remarks>The step shrinks with the part, which gets about as many points as the whole curve. Short parts get fewer: steps have a minimum.</remarks>
    public override IEnumerable<float> IterateT(float step, float startT, float finishT) =>
        curve.IterateT(step * (toT - fromT), ToWhole(startT), ToWhole(finishT));

    public override float GetLength(float startT, float finishT) => curve.GetLength(ToWhole(startT), ToWhole(finishT));

    public override RangeCurve Reverse() => new(1 - toT, 1 - fromT, curve.Reverse());

    /// <summary>Converts a fraction of the part to a parameter of the whole curve.</summary>
    float ToWhole(float fraction) => float.Lerp(fromT, toT, fraction);
}
