namespace Corvane.World;

/// <summary>What a road begins or ends at.</summary>
public interface ICurveNode
{
    /// <summary>Half the width of its road.</summary>
    float size { get; }
}
