namespace Corvane;

/// <summary>Lets a mesh count as larger than it is, because its shader moves it about. Else it would vanish as soon as its place is out of view.</summary>
public sealed class MeshBoundsComponent : Component
{
    /// <summary>How much wider, higher and deeper.</summary>
    public float AABBExpand { get; init; } = 1;

    protected override void OnStart()
    {
        if (Object.Get<MeshRenderer>() is not { Mesh: { } mesh } renderer)
            return;
        // From its points: others with the same mesh may have enlarged it already.
        var own = Bounds.Empty;
        foreach (var point in mesh.Positions)
            own = own.Join(new(point, point));
        var more = new Vector3(AABBExpand / 2);
        mesh.Bounds = mesh.Bounds.Join(new(own.Min - more, own.Max + more));
        // The renderer measures a mesh when it gets it.
        renderer.Mesh = mesh;
    }
}
