namespace Corvane.World;

/// <summary>An area of flowing water. Its texture coordinates contain the direction of the current.</summary>
public sealed class WaterRiverArea : SimpleArea, IUpdatableMesh
{
    public required WaterDirection direction { get; init; }

    protected override IReadOnlyList<Vector4> CalculateUV(IReadOnlyList<Vector3> vertices) => [.. vertices.Select(direction.GetUv)];
}
