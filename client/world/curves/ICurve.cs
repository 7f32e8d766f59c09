namespace Corvane.World;

/// <summary>A line through the world: a road, a curb, a path, a border. Its parameter runs from 0 at the start to 1 at the end.</summary>
public interface ICurve
{
    /// <summary>The node of the road graph where the curve begins, or null if it isn't a road.</summary>
    ICurveNode? StartNode { get; }

    ICurveNode? EndNode { get; }

    /// <summary>The length of the whole curve, in world units.</summary>
    float Length { get; }

    /// <summary>The point at a parameter.</summary>
    Vector3 this[float t] { get; }

    /// <summary>Returns parameters in the given range whose points are about <paramref name="step"/> world units apart.</summary>
    IEnumerable<float> IterateT(float step, float startT, float finishT);

    float GetLength(float startT, float finishT);

    /// <summary>Returns the same curve in the opposite direction.</summary>
    ICurve Reverse();
}
