using Corvane.World;

namespace Corvane.Farm;

/// <summary>A plain wall along a line of points. Despite its name, it can mark off anything. Construction sites in town use <see cref="EntityWall"/>.</summary>
public sealed class BiohazardWall : Component
{
    public required Material wallMaterial { get; init; }

    /// <summary>The width and the height of the wall, in world units.</summary>
    public float width { get; init; }
    public float height { get; init; } = .05f;

    /// <summary>The centre line of the wall, relative to the object.</summary>
    public Vector3[] positions { get; init; } = [];

    /// <summary>Whether the wall also leads from the last point back to the first. Ignored if there are only two points.</summary>
    public bool isLoop { get; init; }

    protected override void OnCreate()
    {
        var meshBuilder = new MeshBuilder(hasNormal: true);
        WallSection.AddWall(meshBuilder, WallSection.Create(positions, width, WallSection.IsLoop(positions, isLoop)), height, uvshift: 0);
        Mesh? mesh = null;
        meshBuilder.FillMesh(ref mesh, recalculateNormals: true);
        var renderer = Object.GetOrAdd<MeshRenderer>();
        (renderer.Mesh, renderer.Material) = (Own(mesh!), wallMaterial);
    }
}
