namespace Corvane.World;

/// <summary>A line through the world: a road, a curb, a path, a border. Its parameter runs from 0 at the start to 1 at the end.</summary>
public interface ICurve
{
    /// <summary>The place in the road graph where it begins, if it belongs to one.</summary>
    ICurveNode? StartNode { get; }

    ICurveNode? EndNode { get; }

    /// <summary>The whole length. Computed once.</summary>
    float Length { get; }

    /// <summary>The point at a parameter.</summary>
    Vector3 this[float t] { get; }

    /// <summary>Parameters from one to another, about that far apart in space, both ends included.</summary>
    IEnumerable<float> IterateT(float step, float startT, float finishT);

    float GetLength(float startT, float finishT);

    /// <summary>The same line the other way round.</summary>
    ICurve Reverse();
}
