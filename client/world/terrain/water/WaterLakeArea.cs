namespace Corvane.World;

/// <summary>An area of still water. The texture coordinates of a vertex are its x position, its distance from the centre, and a current of (0, 0).</summary>
public sealed class WaterLakeArea : SimpleArea, IUpdatableMesh
{
    /// <summary>The centre of the lake, in the object's own space.</summary>
    public Vector3 centerOfLake { get; init; }

    protected override IReadOnlyList<Vector4> CalculateUV(IReadOnlyList<Vector3> vertices) =>
        [.. vertices.Select(vertex => new Vector4(vertex.X, Vector3.Distance(vertex, centerOfLake), 0, 0))];
}
