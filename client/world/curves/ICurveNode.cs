namespace Corvane.World;

/// <summary>A node of the road graph, at which roads begin and end.</summary>
public interface ICurveNode
{
    /// <summary>The radius of the node, in world units. A road is as wide as the smaller of its two nodes.</summary>
    float size { get; }
}
