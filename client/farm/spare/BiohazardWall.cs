using Corvane.World;

namespace Corvane.Farm;

/// <summary>A simple wall along a line of points, without painted shadow or scaffolding.</summary>
public sealed class BiohazardWall : Component
{
    readonly MeshBuilder _meshBuilder = new(hasNormal: true);

    public required Material wallMaterial { get; init; }

    public float width { get; init; }

    public float height { get; init; } = .05f;

    /// <summary>The centre line of the wall, relative to the object.</summary>
    public Vector3[] positions { get; init; } = [];

    public bool isLoop { get; init; }

    protected override void OnCreate()
    {
        Mesh? mesh = null;
        WallSection.AddWall(_meshBuilder, WallSection.Create(positions, width, WallSection.IsLoop(positions, isLoop)), height, uvshift: 0);
        _meshBuilder.FillMesh(ref mesh, recalculateNormals: true);
        var renderer = Object.GetOrAdd<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (Own(mesh!), wallMaterial);
    }
}
