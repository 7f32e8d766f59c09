namespace Corvane.World;

/// <summary>Builds the mesh of generated geometry: roads, curbs, walls, cliffs.</summary>
/// <remarks>
/// This part collects triangles and writes them into a mesh. The others add strips, and convert outlines. Seen from the front, the corners of a
/// triangle run clockwise. Parameters called <c>normal</c> have no effect: <see cref="FillMesh"/> computes normals from the triangles.
/// </remarks>
/// <param name="hasNormal">Whether meshes can have normals. They get them only if the call of <see cref="FillMesh"/> requests them, too.</param>
public sealed partial class MeshBuilder(bool hasNormal = false, bool hasColor = false)
{
    static int s_lastMesh;

    readonly List<Vector3> _vertices = [];
    readonly List<Vector4> _uvs = [];
    readonly List<Color>? _colors = hasColor ? [] : null;

    /// <summary>The triangles of each submesh by its key, as three vertex indices each. The first submesh always has the key 0.</summary>
    readonly OrderedDictionary<int, List<int>> _submeshes = new() { [0] = [] };

    /// <summary>The key of the submesh to which triangles are added.</summary>
    int _submesh;

    public int VertexCount => _vertices.Count;

    /// <summary>Writes the collected geometry into a mesh, and clears the builder.</summary>
    /// <param name="mesh">The mesh to overwrite. Null creates a new one.</param>
    /// <param name="recalculateNormals">Whether to compute normals. Has no effect if the builder was created without them.</param>
    /// <returns>The key of each submesh, as in <see cref="SetSubmesh"/>. Null if there is only one submesh.</returns>
    public int[]? FillMesh(ref Mesh? mesh, bool recalculateNormals = false)
    {
        mesh ??= new Mesh($"#{++s_lastMesh}");
        mesh.Clear();
        mesh.SetPositions(_vertices.ToArray());
        if (_colors != null)
            mesh.SetColors(_colors.ToArray());
        int[]? keys = _submeshes.Count > 1 ? [.. _submeshes.Keys] : null;
        for (int i = 0; i < _submeshes.Count; i++)
            mesh.SetTriangles(_submeshes.GetAt(i).Value.ToArray(), i);
        mesh.SetUV(0, _uvs.ToArray());
        if (recalculateNormals && hasNormal)
            mesh.ComputeNormals();
        Clear();
        return keys;
    }

    /// <summary>Removes all geometry and submeshes. A strip can't continue after that: call <see cref="StartPair"/> before the next one.</summary>
    public void Clear()
    {
        _vertices.Clear();
        _uvs.Clear();
        _colors?.Clear();
        _submeshes.Clear();
        SetSubmesh(0);
    }

    /// <summary>Adds all further triangles to the submesh with this key. Triangles from before the first call have the key 0.</summary>
    public void SetSubmesh(int index)
    {
        _submeshes.TryAdd(index, []);
        _submesh = index;
    }

    /// <summary>Adds all further triangles to another submesh, until the result is disposed.</summary>
    /// <inheritdoc cref="SetSubmesh"/>
    public SubmeshScopeDisposable SubmeshScope(int index)
    {
        int before = _submesh;
        SetSubmesh(index);
        return new(this, before);
    }

    public readonly struct SubmeshScopeDisposable(MeshBuilder builder, int prevSubmesh) : IDisposable
    {
        public void Dispose() => builder.SetSubmesh(prevSubmesh);
    }

    /// <summary>Adds a triangle that shares no vertices with others.</summary>
    /// <returns>The index of the triangle, if the builder contains nothing but triangles from this method.</returns>
    public int AddTriangle(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 normal, Color color, Vector2 uv0, Vector2 uv1, Vector2 uv2)
    {
        int first = VertexCount;
        AddVertex(p0, uv0.AsVector4(), color);
        AddVertex(p1, uv1.AsVector4(), color);
        AddVertex(p2, uv2.AsVector4(), color);
        Join(first, first + 1, first + 2);
        return (VertexCount - 1) / 3;
    }

    /// <summary>Adds a rectangle.</summary>
    /// <remarks>One edge leads from <paramref name="p0"/> to <paramref name="p1"/>, its opposite from <paramref name="p2"/> to <paramref name="p3"/>.</remarks>
    public void AddQuad(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, Vector3 normal, Color color, Vector4 uv0, Vector4 uv1, Vector4 uv2, Vector4 uv3)
    {
        int first = VertexCount;
        AddVertex(p0, uv0, color);
        AddVertex(p1, uv1, color);
        AddVertex(p2, uv2, color);
        AddVertex(p3, uv3, color);
        Join(first, first + 2, first + 1);
        Join(first + 2, first + 3, first + 1);
    }

    /// <summary>Adds vertices and the triangles between them. The indices refer to <paramref name="vertices"/>.</summary>
    public void AddPoints(IReadOnlyList<Vector3> vertices, IReadOnlyList<int> indices, IReadOnlyList<Vector4>? uvs, Color color)
    {
        int first = VertexCount;
        for (int i = 0; i < vertices.Count; i++)
            AddVertex(vertices[i], uvs?[i] ?? default, color);
        _submeshes[_submesh].AddRange(indices.Select(index => first + index));
    }

    void AddVertex(Vector3 position, Vector4 uv, Color color)
    {
        _vertices.Add(position);
        _uvs.Add(uv);
        _colors?.Add(color);
    }

    void Join(int a, int b, int c)
    {
        var indices = _submeshes[_submesh];
        indices.Add(a);
        indices.Add(b);
        indices.Add(c);
    }
}
