namespace Corvane.World;

/// <summary>A node of the road graph, at which roads begin and end.</summary>
public interface ICurveNode
{
    /// <summary>The radius of the node, in world units. Half the width of a road is the smaller radius of its two nodes.</summary>
    float size { get; }
}
