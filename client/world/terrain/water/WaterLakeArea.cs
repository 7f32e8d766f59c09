namespace Corvane.World;

/// <summary>Still water that knows how far its middle is.</summary>
public sealed class WaterLakeArea : SimpleArea, IUpdatableMesh
{
    /// <summary>In the area's own space.</summary>
    public Vector3 centerOfLake { get; init; }

    public void Refresh() => UpdateMesh();

    protected override IReadOnlyList<Vector4> CalculateUV(IReadOnlyList<Vector3> vertices) =>
        [.. vertices.Select(vertex => new Vector4(vertex.X, Vector3.Distance(vertex, centerOfLake), 0, 0))];
}
