namespace Corvane.World;

/// <summary>Builds the stone walls around raised ground.</summary>
public partial class TerrainCliffGenerator : Component, IUpdatableMesh, IEditable
{
    /// <summary>The maximum number of curves in one mesh. Smaller meshes can be skipped more often when they are outside the view.</summary>
    const int MostCurves = 6;

    readonly List<Mesh> _meshes = [];

    public List<TerrainPolygon> polygons { get; } = [];

    /// <summary>The approximate width of the rectangles that form a wall, in world units.</summary>
    public float stoneStep { get; init; } = .2f;

    /// <summary>A factor for how far all walls bulge halfway up. It is multiplied by the <see cref="TerrainPolygonSegment.bump"/> of each corner.</summary>
    public float bumpCoef { get; init; }

    /// <summary>The number of rectangles from the upper edge of a wall down to its foot.</summary>
    public int segments { get; init; } = 3;

    public virtual void Refresh() => Rebuild();

    /// <summary>Builds all walls as children of this object, and replaces existing ones.</summary>
    public void Rebuild()
    {
        DestroyMeshes();
        int built = 0;
        foreach (var (mesh, material) in GenerateStone())
        {
            mesh.Facet();
            _meshes.Add(mesh);
            var child = built < Object.Children.Count ? Object.Children[built] : Object.AddChild(new SceneObject());
            (child.Name, child.Layer, child.Position) = ($"terrain_{built++}", GlobalContent.StoneLayer, default);
            var renderer = child.GetOrAdd<MeshRenderer>();
            (renderer.Mesh, renderer.Material) = (mesh, material);
        }
        while (Object.Children.Count > built)
            Object.Children[^1].Destroy();
    }

    public void DestroyMeshes()
    {
        foreach (var renderer in Object.AllBelow<MeshRenderer>(inactive: true))
            renderer.Mesh = null;
        foreach (var mesh in _meshes)
            mesh.Dispose();
        _meshes.Clear();
    }

    /// <summary>Creates the meshes of the walls with their materials. Neighbouring walls of the same material share a mesh.</summary>
    public virtual IEnumerable<(Mesh, Material?)> GenerateStone()
    {
        var builder = new MeshBuilder();
        Material? material = null;
        float along = 0;
        int drawn = 0;
        foreach (var polygon in polygons)
        {
            if (drawn > 0 && polygon.material != material)
            {
                yield return (Close(builder), material);
                drawn = 0;
            }
            material = polygon.material;
            builder.StartPair();
            (Vector3[], Vector4[])? last = null;
            BezierCurve?[] tops = [.. polygon.EnumerableCurves(outline: true, ignoreHide: true)],
                feet = [.. polygon.EnumerableCurves(outline: false, ignoreHide: true)];
            for (int i = 0; i < tops.Length; i++)
            {
                if (tops[i] is not { } top || feet[i] is not { } foot)
                {
                    builder.StartPair();
                    last = null;
                    continue;
                }
                var before = top[0];
                foreach (float t in top.IterateT(stoneStep, 0, 1))
                {
                    // The last section of a curve is also the first one of the next curve.
                    if (t != 0 || i == 0 || last == null)
                    {
                        along += Vector3.Distance(before, top[t]);
                        before = top[t];
                        last = Section(top, foot, t, along, polygon.GetSegmentBump(i));
                    }
                    builder.AddPairPoints(last.Value.Item1, last.Value.Item2, Vector3.UnitY, Color.White);
                }
                if (++drawn < MostCurves)
                    continue;
                yield return (Close(builder), material);
                builder.StartPair();
                drawn = 0;
            }
        }
        if (drawn > 0)
            yield return (Close(builder), material);
    }

    protected override void OnDestroy() => DestroyMeshes();

    /// <summary>Returns the points and texture coordinates of a vertical section, from the upper edge down to the foot.</summary>
    (Vector3[], Vector4[]) Section(BezierCurve top, BezierCurve foot, float t, float along, (float From, float To) bumps)
    {
        var direction = top.Direction(t);
        var outwards = new Vector3(-direction.Z, 0, direction.X).Normalized();
        float swell = -bumpCoef * float.Lerp(bumps.From, bumps.To, t);
        var (points, coordinates) = (new Vector3[segments + 1], new Vector4[segments + 1]);
        for (int i = 0; i <= segments; i++)
        {
            float share = i / (float)segments;
            points[i] = Vector3.Lerp(top[t], foot[t], share) + outwards * (swell * MathF.Sin(MathF.PI * share));
            coordinates[i] = new(along, 1 - share, 0, 0);
        }
        return (points, coordinates);
    }

    static Mesh Close(MeshBuilder builder)
    {
        Mesh? mesh = null;
        builder.FillMesh(ref mesh);
        return mesh!;
    }
}
