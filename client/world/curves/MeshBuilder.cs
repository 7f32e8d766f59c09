namespace Corvane.World;

/// <summary>Collects the points and triangles of a generated mesh: roads, curbs, walls, cliffs.</summary>
/// <remarks>
/// Strips are made of pairs or sections of points, each joined to the one before; begin every strip with
/// <see cref="StartPair"/>. Front faces run clockwise as the viewer sees them.
/// </remarks>
public sealed partial class MeshBuilder(bool hasNormal = false, bool hasColor = false)
{
    static int s_lastMesh;

    readonly List<Vector3> _vertices = [];
    readonly List<Vector4> _uvs = [];
    readonly List<Vector3>? _normals = hasNormal ? [] : null;
    readonly List<Color>? _colors = hasColor ? [] : null;
    readonly OrderedDictionary<int, List<int>> _submeshes = [];
    List<int> _indices = [];
    bool _newPair;

    public int VertexCount => _vertices.Count;

    /// <summary>Writes what was collected, and begins anew.</summary>
    /// <param name="mesh">Null makes one.</param>
    /// <param name="recalculateNormals">Computes them from the triangles, if the builder has normals at all.</param>
    /// <returns>The key of each submesh; null when there is only one.</returns>
    public int[]? FillMesh(ref Mesh? mesh, bool recalculateNormals = false)
    {
        mesh ??= new Mesh($"#{++s_lastMesh}");
        mesh.Clear();
        mesh.SetPositions(_vertices.ToArray());
        if (_colors != null)
            mesh.SetColors(_colors.ToArray());
        int[]? keys = _submeshes.Count > 1 ? [.. _submeshes.Keys] : null;
        for (int i = 0; i < (keys?.Length ?? 1); i++)
            mesh.SetTriangles((keys == null ? _indices : _submeshes.GetAt(i).Value).ToArray(), i);
        mesh.SetUV(0, _uvs.ToArray());
        if (recalculateNormals && _normals != null)
            mesh.ComputeNormals();
        Clear();
        return keys;
    }

    public void Clear()
    {
        _vertices.Clear();
        _uvs.Clear();
        _normals?.Clear();
        _colors?.Clear();
        _submeshes.Clear();
        _indices = [];
    }

    /// <summary>Triangles go there from now on. What was written before has the key 0.</summary>
    public void SetSubmesh(int index)
    {
        if (_submeshes.Count == 0)
            _submeshes.Add(0, _indices);
        if (!_submeshes.TryGetValue(index, out var indices))
            _submeshes.Add(index, indices = []);
        _indices = indices;
    }

    /// <summary>The same until the result is disposed.</summary>
    public SubmeshScopeDisposable SubmeshScope(int index)
    {
        int before = _submeshes.FirstOrDefault(submesh => submesh.Value == _indices).Key;
        SetSubmesh(index);
        return new(this, before);
    }

    public readonly struct SubmeshScopeDisposable(MeshBuilder builder, int prevSubmesh) : IDisposable
    {
        public void Dispose() => builder.SetSubmesh(prevSubmesh);
    }

    /// <returns>Its number, as long as nothing but triangles is added.</returns>
    public int AddTriangle(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 normal, Color color, Vector2 uv0, Vector2 uv1, Vector2 uv2)
    {
        int first = VertexCount;
        AddVertex(p0, uv0.AsVector4(), normal, color);
        AddVertex(p1, uv1.AsVector4(), normal, color);
        AddVertex(p2, uv2.AsVector4(), normal, color);
        Join(first, first + 1, first + 2);
        return (first + 2) / 3;
    }

    /// <summary>The third and fourth point lie across from the first and second.</summary>
    public void AddQuad(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, Vector3 normal, Color color, Vector4 uv0, Vector4 uv1, Vector4 uv2, Vector4 uv3)
    {
        int first = VertexCount;
        AddVertex(p0, uv0, normal, color);
        AddVertex(p1, uv1, normal, color);
        AddVertex(p2, uv2, normal, color);
        AddVertex(p3, uv3, normal, color);
        Join(first, first + 2, first + 1);
        Join(first + 2, first + 3, first + 1);
    }

    /// <summary>The next pair or section isn't joined to the one before.</summary>
    public void StartPair() => _newPair = true;

    /// <summary>Both edges of a band. Seen from above it faces up when <paramref name="p0"/> lies on the left of the way.</summary>
    public void AddPair(Vector3 p0, Vector3 p1, Vector3 normal, Vector4 uv0, Vector4 uv1, Color color) =>
        AddPairPoints([p0, p1], [uv0, uv1], normal, color);

    /// <summary>A section across a raised band, like a curb: up at one edge, over and down at the other.</summary>
    /// <param name="p0">One edge, at the ground.</param>
    /// <param name="p1">The other edge.</param>
    /// <param name="height">Of the band.</param>
    /// <param name="uvshift">The share of the texture that each side takes.</param>
    /// <param name="normal">For all points.</param>
    /// <param name="uv0">At the foot of one edge.</param>
    /// <param name="uv1">At the foot of the other.</param>
    /// <param name="color">For all points.</param>
    public void AddPairHeight(Vector3 p0, Vector3 p1, float height, float uvshift, Vector3 normal, Vector4 uv0, Vector4 uv1, Color color)
    {
        var up = new Vector3(0, height, 0);
        float shift = Math.Clamp(uvshift, 0, 1);
        int first = VertexCount;
        AddVertex(p0, uv0, normal, color);
        AddVertex(p0 + up, Vector4.Lerp(uv0, uv1, shift), normal, color);
        AddVertex(p1 + up, Vector4.Lerp(uv0, uv1, 1 - shift), normal, color);
        AddVertex(p1, uv1, normal, color);
        if (BeginsStrip())
            return;
        for (int here = first, before = first - 4; here < first + 3; here++, before++)
        {
            Join(before, before + 1, here);
            Join(here, before + 1, here + 1);
        }
    }

    /// <summary>A section of any number of points. All sections of a strip have as many.</summary>
    public void AddPairPoints(ReadOnlySpan<Vector3> points, ReadOnlySpan<Vector4> uvs, Vector3 normal, Color color)
    {
        int first = VertexCount;
        for (int i = 0; i < points.Length; i++)
            AddVertex(points[i], uvs[i], normal, color);
        if (BeginsStrip())
            return;
        for (int here = first, before = first - points.Length; here < VertexCount - 1; here++, before++)
        {
            Join(before, here, before + 1);
            Join(here, here + 1, before + 1);
        }
    }

    /// <summary>A finished shape. Its indices count from its own first point.</summary>
    public void AddPoints(IReadOnlyList<Vector3> vertices, IReadOnlyList<int> indices, IReadOnlyList<Vector4>? uvs, Color color)
    {
        int first = VertexCount;
        for (int i = 0; i < vertices.Count; i++)
            AddVertex(vertices[i], uvs?[i] ?? default, Vector3.UnitY, color);
        foreach (int index in indices)
            _indices.Add(first + index);
    }

    bool BeginsStrip()
    {
        bool begins = _newPair;
        _newPair = false;
        return begins;
    }

    void AddVertex(Vector3 place, Vector4 uv, Vector3 normal, Color color)
    {
        _vertices.Add(place);
        _uvs.Add(uv);
        _normals?.Add(normal);
        _colors?.Add(color);
    }

    void Join(int a, int b, int c)
    {
        _indices.Add(a);
        _indices.Add(b);
        _indices.Add(c);
    }
}
