namespace Corvane.World;

/// <summary>An area of water. Its texture is stretched over the whole map of the enclosing <see cref="SplatManager"/>.</summary>
public sealed class WaterArea : SimpleArea, IUpdatableMesh
{
    protected override IReadOnlyList<Vector4> CalculateUV(IReadOnlyList<Vector3> vertices)
    {
        var size = Object.GetAbove<SplatManager>()!.size;
        return [.. vertices.Select(vertex => new Vector4(vertex.X / size.x, vertex.Z / size.y, 0, 0))];
    }
}
