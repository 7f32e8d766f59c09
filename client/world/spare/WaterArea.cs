namespace Corvane.World;

/// <summary>Water whose texture lies on the map of the ground.</summary>
public sealed class WaterArea : SimpleArea, IUpdatableMesh
{
    public void Refresh() => UpdateMesh();

    protected override IReadOnlyList<Vector4> CalculateUV(IReadOnlyList<Vector3> vertices)
    {
        var size = Object.GetAbove<SplatManager>()!.size;
        return [.. vertices.Select(vertex => new Vector4(vertex.X / size.x, vertex.Z / size.y, 0, 0))];
    }
}
