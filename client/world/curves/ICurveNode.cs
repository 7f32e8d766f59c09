namespace Corvane.World;

/// <summary>A node of the road graph, at which roads begin and end.</summary>
public interface ICurveNode
{
    /// <summary>Half the width of the road at this node, in world units.</summary>
    float size { get; }
}
