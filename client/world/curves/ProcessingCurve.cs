namespace Corvane.World;

/// <summary>A curve that moves each point of another one. Its length and the steps of <see cref="IterateT"/> are those of the original curve.</summary>
public sealed class ProcessingCurve(ICurve curve, Func<float, Vector3, Vector3> process) : Curve<ProcessingCurve>(curve.StartNode, curve.EndNode)
{
    public override Vector3 this[float t] => process(t, curve[t]);

    public override IEnumerable<float> IterateT(float step, float startT, float finishT) => curve.IterateT(step, startT, finishT);

    public override float GetLength(float startT, float finishT) => curve.GetLength(startT, finishT);

    public override ProcessingCurve Reverse() => new(curve.Reverse(), process);
}
