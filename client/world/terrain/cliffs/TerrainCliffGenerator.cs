namespace Corvane.World;

/// <summary>Builds the stone walls around raised ground. Its object must not have other children than the walls.</summary>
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

    /// <summary>Builds all walls as children of this object. Existing children are used again, and those that are no longer needed are destroyed.</summary>
    public void Rebuild()
    {
        DestroyMeshes();
        int built = 0;
        foreach (var (mesh, material) in GenerateStone())
        {
            mesh.Facet();
            _meshes.Add(mesh);
            var child = built < Object.Children.Count ? Object.Children[built] : Object.AddChild(new SceneObject());
            child.Name = $"terrain_{built}";
            child.Layer = GlobalContent.StoneLayer;
            child.Position = default;
            var renderer = child.GetOrAdd<MeshRenderer>();
            renderer.Mesh = mesh;
            renderer.Material = material;
            built++;
        }
        while (Object.Children.Count > built)
            Object.Children[^1].Destroy();
    }

    /// <summary>Removes the walls, but keeps their objects for the next <see cref="Rebuild"/>.</summary>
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
        var builder = new WallBuilder(this);
        Material? material = null;
        foreach (var polygon in polygons)
        {
            if (builder.CurveCount > 0 && polygon.material != material)
                yield return (builder.TakeMesh(), material);
            material = polygon.material;
            builder.LeaveGap();
            BezierCurve?[] tops = [.. polygon.EnumerableCurves(outline: true, ignoreHide: true)];
            BezierCurve?[] feet = [.. polygon.EnumerableCurves(outline: false, ignoreHide: true)];
            for (int i = 0; i < tops.Length; i++)
            {
                if (tops[i] is not { } top || feet[i] is not { } foot)
                {
                    builder.LeaveGap();
                    continue;
                }
                builder.Add(top, foot, polygon.GetSegmentBump(i));
                if (builder.CurveCount == MostCurves)
                    yield return (builder.TakeMesh(), material);
            }
        }
        if (builder.CurveCount > 0)
            yield return (builder.TakeMesh(), material);
    }

    protected override void OnDestroy() => DestroyMeshes();

    /// <summary>Builds one curve of a wall after another.</summary>
    sealed class WallBuilder(TerrainCliffGenerator cliffs)
    {
        readonly MeshBuilder _mesh = new();

        /// <summary>The length of all walls so far, which determines the position on the texture.</summary>
        float _length;

        /// <summary>The last vertical section of the previous curve, with which the next one begins. Null after a gap.</summary>
        (Vector3[] Points, Vector4[] Coordinates)? _last;

        /// <summary>The number of curves that the next mesh contains.</summary>
        public int CurveCount { get; private set; }

        /// <summary>Ends the wall. The next curve isn't connected to the previous one.</summary>
        public void LeaveGap()
        {
            _mesh.StartPair();
            _last = null;
        }

        /// <summary>Adds a part of the wall between its upper edge and its foot. It can bulge differently at its start and at its end.</summary>
        public void Add(BezierCurve top, BezierCurve foot, (float From, float To) bumps)
        {
            CurveCount++;
            var before = top[0];
            foreach (float t in top.IterateT(cliffs.stoneStep, 0, 1))
            {
                // The wall continues with the same section again. The previous one may be in another mesh.
                if (t != 0 || _last == null)
                {
                    _length += Vector3.Distance(before, top[t]);
                    before = top[t];
                    _last = GetSection(top, foot, t, bumps);
                }
                _mesh.AddPairPoints(_last.Value.Points, _last.Value.Coordinates, Vector3.UnitY, Color.White);
            }
        }

        /// <summary>Returns a mesh with everything that was added since the last call. The next curve still continues the wall.</summary>
        public Mesh TakeMesh()
        {
            Mesh? mesh = null;
            _mesh.FillMesh(ref mesh);
            _mesh.StartPair();
            CurveCount = 0;
            return mesh!;
        }

        /// <summary>Returns the points and texture coordinates of a vertical section, from the upper edge down to the foot.</summary>
        (Vector3[], Vector4[]) GetSection(BezierCurve top, BezierCurve foot, float t, (float From, float To) bumps)
        {
            var direction = top.Direction(t);
            var outwards = new Vector3(direction.Z, 0, -direction.X).Normalized();
            float swell = cliffs.bumpCoef * float.Lerp(bumps.From, bumps.To, t);
            var points = new Vector3[cliffs.segments + 1];
            var coordinates = new Vector4[cliffs.segments + 1];
            for (int i = 0; i <= cliffs.segments; i++)
            {
                float share = i / (float)cliffs.segments;
                points[i] = Vector3.Lerp(top[t], foot[t], share) + outwards * (swell * MathF.Sin(MathF.PI * share));
                coordinates[i] = new(_length, 1 - share, 0, 0);
            }
            return (points, coordinates);
        }
    }
}
