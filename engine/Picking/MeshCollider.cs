/*
 * Leaves ray tests to the mesh, but tests overlaps triangle by triangle in world space, once the
 * base class has found that the bounds touch.
 */
namespace Engine;

/// <summary>A collider with the shape of a mesh. Its triangles can only be hit from the front.</summary>
public sealed class MeshCollider : Collider
{
    Mesh? _mesh;

    public Mesh? Mesh
    {
        get => _mesh.Alive();
        set
        {
            _mesh = value;
            ForgetBounds();
        }
    }

    /// <summary>
    /// Without a mesh the bounds are empty, so that the base class can reject a test before Mesh is
    /// dereferenced below.
    /// </summary>
    private protected override Bounds Extent => Mesh?.Bounds ?? Bounds.Empty;

    private protected override bool HitLocal(Ray ray, out float distance) => Mesh!.Hit(ray, out distance);

    private protected override bool OverlapsWorld(in ConvexShape box)
    {
        ref readonly var toWorld = ref Object.LocalToWorld;
        var positions = Mesh!.Positions;
        for (int submesh = 0; submesh < _mesh!.SubmeshCount; submesh++)
        {
            var triangles = _mesh.Triangles(submesh);
            for (int i = 0; i + 2 < triangles.Length; i += 3)
                if (box.Touches(ConvexShape.Triangle(
                    Vector3.Transform(positions[triangles[i]], toWorld),
                    Vector3.Transform(positions[triangles[i + 1]], toWorld),
                    Vector3.Transform(positions[triangles[i + 2]], toWorld))))
                    return true;
        }
        // A box wholly inside a closed mesh ends here too, because only the surface is tested.
        return false;
    }
}
