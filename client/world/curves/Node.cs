namespace Corvane.World;

/// <summary>A place in the road graph: a crossroads, or the road between two of them.</summary>
public class Node
{
    /// <summary>Half the width of its road.</summary>
    public float size { get; init; } = 1;

    /// <summary>The last curve of a road, kept while its ends stay where they are.</summary>
    internal BezierCurve? CacheCurve { get; set; }

    /// <summary>Where a road meets the crossroads at one of its ends, and in which direction it leaves it.</summary>
    /// <param name="end">0 or 1.</param>
    /// <returns>No node for anything that isn't a road between two others.</returns>
    public virtual (Node? Node, Vector3 Position, Vector3 Tangent) GetRoadPosition(int end) => default;
}
