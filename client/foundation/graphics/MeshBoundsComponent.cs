namespace Corvane;

/// <summary>Lets a model count as larger than it is, because its shader moves it about.</summary>
public sealed class MeshBoundsComponent : Component
{
    /// <summary>How much wider, higher and deeper.</summary>
    public float AABBExpand { get; init; } = 1;

    protected override void OnStart()
    {
        if (Object.Get<MeshRenderer>() is not { Mesh: { } mesh } renderer)
            return;
        var more = new Vector3(AABBExpand / 2);
        mesh.Bounds = new(mesh.Bounds.Min - more, mesh.Bounds.Max + more);
        // The renderer measures a mesh when it gets it.
        renderer.Mesh = mesh;
    }
}
