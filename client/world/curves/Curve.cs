namespace Corvane.World;

/// <summary>The base class of all curves. The length is measured only once, so a curve must not change after <see cref="Length"/> has been read.</summary>
public abstract class Curve<T>(ICurveNode? startNode, ICurveNode? endNode) : ICurve, IEquatable<ICurve> where T : Curve<T>
{
    /// <summary>The distance below which two points are considered equal, in world units.</summary>
    const float Same = 1e-5f;

    float? _length;

    public ICurveNode? StartNode { get; } = startNode;

    public ICurveNode? EndNode { get; } = endNode;

    public float Length => _length ??= GetLength(0, 1);

    public abstract Vector3 this[float t] { get; }

    public abstract IEnumerable<float> IterateT(float step, float startT, float finishT);

    public abstract float GetLength(float startT, float finishT);

    public abstract T Reverse();

    ICurve ICurve.Reverse() => Reverse();

    /// <summary>Whether both curves connect the same nodes at the same points. Their shapes may differ.</summary>
    public bool Equals(ICurve? other) => other != null
        && StartNode == other.StartNode && EndNode == other.EndNode
        && Vector3.Distance(this[0], other[0]) < Same && Vector3.Distance(this[1], other[1]) < Same;

    public override bool Equals(object? other) => Equals(other as ICurve);

    public override int GetHashCode() => HashCode.Combine(StartNode, EndNode);
}
