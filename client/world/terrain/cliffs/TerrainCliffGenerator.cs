namespace Corvane.World;

/// <summary>Builds the stone walls around raised ground. Its object must not have other children than the walls.</summary>
/// <remarks>The course of the walls is described by two nested classes in other files, <see cref="TerrainPolygon"/> and its corners.</remarks>
public partial class TerrainCliffGenerator : Component, IUpdatableMesh, IEditable
{
    /// <summary>The maximum number of curves in one mesh. Smaller meshes can be skipped more often when they are outside the view.</summary>
    const int MostCurves = 6;

    readonly List<Mesh> _meshes = [];

    /// <summary>The cliffs. Call <see cref="Rebuild"/> after changing them.</summary>
    public List<TerrainPolygon> polygons { get; } = [];

    /// <summary>The approximate width of the rectangles that form a wall, in world units.</summary>
    public float stoneStep { get; init; } = .2f;

    /// <summary>A factor for how far all walls bulge halfway up. It is multiplied by the <see cref="TerrainPolygonSegment.bump"/> of each corner.</summary>
    public float bumpCoef { get; init; }

    /// <summary>The number of rectangles from the upper edge of a wall down to its foot.</summary>
    public int segments { get; init; } = 3;

    /// <summary>Called when the scene has loaded.</summary>
    public virtual void Refresh() => Rebuild();

    /// <summary>Builds all walls as children of this object. Existing children are used again, and those that are no longer needed are destroyed.</summary>
    public void Rebuild()
    {
        DestroyMeshes();
        foreach (var (mesh, material) in GenerateStone())
        {
            mesh.Facet();
            int index = _meshes.Count;
            _meshes.Add(mesh);
            var child = index < Object.Children.Count ? Object.Children[index] : Object.AddChild(new SceneObject());
            child.Name = $"terrain_{index}";
            child.Layer = GlobalContent.StoneLayer;
            child.Position = default;
            var renderer = child.GetOrAdd<MeshRenderer>();
            renderer.Mesh = mesh;
            renderer.Material = material;
        }
        while (Object.Children.Count > _meshes.Count)
            Object.Children[^1].Destroy();
    }

    /// <summary>Removes the walls, but keeps their objects for the next <see cref="Rebuild"/>.</summary>
    public void DestroyMeshes()
    {
        foreach (var renderer in Object.AllBelow<MeshRenderer>(inactive: true))
            renderer.Mesh = null;
        _meshes.ForEach(mesh => mesh.Dispose());
        _meshes.Clear();
    }

    /// <summary>Creates the meshes of the walls with their materials. Neighbouring walls of the same material share a mesh.</summary>
    public virtual IEnumerable<(Mesh, Material?)> GenerateStone()
    {
        var walls = new CliffWallBuilder(this);
        Material? material = null;
        foreach (var polygon in polygons)
        {
            if (walls.CurveCount > 0 && polygon.material != material)
                yield return (walls.TakeMesh(), material);
            material = polygon.material;
            walls.LeaveGap();
            // Where the cliff has no wall, both curves are null.
            BezierCurve?[] tops = [.. polygon.EnumerableCurves(outline: true, ignoreHide: true)];
            BezierCurve?[] feet = [.. polygon.EnumerableCurves(outline: false, ignoreHide: true)];
            for (int i = 0; i < tops.Length; i++)
            {
                if (tops[i] is not { } top || feet[i] is not { } foot)
                {
                    walls.LeaveGap();
                    continue;
                }
                walls.Add(top, foot, polygon.GetSegmentBump(i));
                if (walls.CurveCount == MostCurves)
                    yield return (walls.TakeMesh(), material);
            }
        }
        if (walls.CurveCount > 0)
            yield return (walls.TakeMesh(), material);
    }

    protected override void OnDestroy() => DestroyMeshes();
}
