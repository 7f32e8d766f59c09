namespace Corvane;

/// <summary>Enlarges the bounds of a mesh that is moved by its shader. Otherwise the mesh could disappear while it is still in view.</summary>
public sealed class MeshBoundsComponent : Component
{
    /// <summary>The length that is added to the width, height and depth of the bounds, in the mesh's own units.</summary>
    public float AABBExpand { get; init; } = 1;

    protected override void OnStart()
    {
        if (Object.Get<MeshRenderer>() is not { Mesh: { } mesh } renderer)
            return;
        // Computed from the vertices, because another object with the same mesh may have enlarged its bounds already.
        var own = Bounds.Empty;
        foreach (var point in mesh.Positions)
            own = own.Join(new(point, point));
        var more = new Vector3(AABBExpand / 2);
        mesh.Bounds = mesh.Bounds.Join(new(own.Min - more, own.Max + more));
        // Otherwise, the renderer could keep the old bounds until it moves.
        renderer.Mesh = mesh;
    }
}
