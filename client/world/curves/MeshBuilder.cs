namespace Corvane.World;

/// <summary>Builds the mesh of generated geometry: roads, curbs, walls, cliffs.</summary>
/// <remarks>
/// A strip consists of sections, which are rows of points. Each one is joined to the one before. A pair is a section of two points.
/// <see cref="StartPair"/> must be called before each strip. Seen from the front, the corners of a triangle run clockwise.
/// </remarks>
public sealed partial class MeshBuilder(bool hasNormal = false, bool hasColor = false)
{
    static int s_lastMesh;

    readonly List<Vector3> _vertices = [];
    readonly List<Vector4> _uvs = [];
    readonly List<Vector3>? _normals = hasNormal ? [] : null;
    readonly List<Color>? _colors = hasColor ? [] : null;
    readonly OrderedDictionary<int, List<int>> _submeshes = [];

    /// <summary>The triangles of the current submesh.</summary>
    List<int> _indices = [];

    /// <summary>Whether the next section begins a new strip.</summary>
    bool _newPair;

    public int VertexCount => _vertices.Count;

    /// <summary>Writes the collected geometry into a mesh, and clears the builder. A strip can't continue after that.</summary>
    /// <param name="mesh">The mesh to overwrite. Null creates a new one.</param>
    /// <param name="recalculateNormals">Whether to compute normals from the triangles. Has no effect if the builder was created without normals.</param>
    /// <returns>The key of each submesh, as in <see cref="SetSubmesh"/>. Null if there is only one submesh.</returns>
    public int[]? FillMesh(ref Mesh? mesh, bool recalculateNormals = false)
    {
        mesh ??= new Mesh($"#{++s_lastMesh}");
        mesh.Clear();
        mesh.SetPositions(_vertices.ToArray());
        if (_colors != null)
            mesh.SetColors(_colors.ToArray());
        int[]? keys = _submeshes.Count > 1 ? [.. _submeshes.Keys] : null;
        if (keys == null)
            mesh.SetTriangles(_indices.ToArray());
        else
            for (int i = 0; i < keys.Length; i++)
                mesh.SetTriangles(_submeshes.GetAt(i).Value.ToArray(), i);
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

    /// <summary>Adds all further triangles to the submesh with this key. Triangles from before the first call have the key 0.</summary>
    public void SetSubmesh(int index)
    {
        if (_submeshes.Count == 0)
            _submeshes.Add(0, _indices);
        if (!_submeshes.TryGetValue(index, out var indices))
            _submeshes.Add(index, indices = []);
        _indices = indices;
    }

    /// <summary>Adds all further triangles to another submesh, until the result is disposed.</summary>
    /// <inheritdoc cref="SetSubmesh"/>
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

    /// <summary>Adds a triangle that shares no vertices with others.</summary>
    /// <returns>The index of the triangle. Only correct if all geometry in the builder was added with this method.</returns>
    public int AddTriangle(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 normal, Color color, Vector2 uv0, Vector2 uv1, Vector2 uv2)
    {
        int first = VertexCount;
        AddVertex(p0, uv0.AsVector4(), normal, color);
        AddVertex(p1, uv1.AsVector4(), normal, color);
        AddVertex(p2, uv2.AsVector4(), normal, color);
        Join(first, first + 1, first + 2);
        return (first + 2) / 3;
    }

    /// <summary>Adds a rectangle.</summary>
    /// <remarks>One edge leads from <paramref name="p0"/> to <paramref name="p1"/>, its opposite from <paramref name="p2"/> to <paramref name="p3"/>.</remarks>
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

    /// <summary>Starts a new strip, so that the next pair or section isn't joined to the previous one.</summary>
    public void StartPair() => _newPair = true;

    /// <summary>Adds the next two edge points of a strip. The strip faces up if <paramref name="p0"/> is on the left edge, looking along the strip.</summary>
    public void AddPair(Vector3 p0, Vector3 p1, Vector3 normal, Vector4 uv0, Vector4 uv1, Color color) =>
        AddPairPoints([p0, p1], [uv0, uv1], normal, color);

    /// <summary>Adds the next section of a raised strip, such as a curb: four points for its first side, its top and its second side.</summary>
    /// <remarks>Unlike in <see cref="AddPair"/>, the strip faces up if the first point is on the right edge. Each side covers a part of the texture.</remarks>
    public void AddPairHeight(Vector3 p0, Vector3 p1, float height, float uvshift, Vector3 normal, Vector4 uv0, Vector4 uv1, Color color)
    {
        var up = new Vector3(0, height, 0);
        float shift = Math.Clamp(uvshift, 0, 1);
        AddVertex(p0, uv0, normal, color);
        AddVertex(p0 + up, Vector4.Lerp(uv0, uv1, shift), normal, color);
        AddVertex(p1 + up, Vector4.Lerp(uv0, uv1, 1 - shift), normal, color);
        AddVertex(p1, uv1, normal, color);
        JoinSection(points: 4, fromLeft: false);
    }

    /// <summary>Adds a row of points to a strip, as its next section. All sections of a strip must have the same number of points.</summary>
    public void AddPairPoints(ReadOnlySpan<Vector3> points, ReadOnlySpan<Vector4> uvs, Vector3 normal, Color color)
    {
        for (int i = 0; i < points.Length; i++)
            AddVertex(points[i], uvs[i], normal, color);
        JoinSection(points.Length, fromLeft: true);
    }

    /// <summary>Adds vertices and the triangles between them. The indices refer to <paramref name="vertices"/>.</summary>
    public void AddPoints(IReadOnlyList<Vector3> vertices, IReadOnlyList<int> indices, IReadOnlyList<Vector4>? uvs, Color color)
    {
        int first = VertexCount;
        for (int i = 0; i < vertices.Count; i++)
            AddVertex(vertices[i], uvs?[i] ?? default, Vector3.UnitY, color);
        foreach (int index in indices)
            _indices.Add(first + index);
    }

    /// <summary>Joins the last section to the one before, unless it begins a new strip.</summary>
    /// <remarks>With <paramref name="fromLeft"/>, the strip faces up if the points of a section run from left to right, otherwise from right to left.</remarks>
    void JoinSection(int points, bool fromLeft)
    {
        bool isFirst = _newPair;
        _newPair = false;
        if (isFirst)
            return;
        for (int here = VertexCount - points; here < VertexCount - 1; here++)
        {
            int before = here - points;
            if (fromLeft)
            {
                Join(before, here, before + 1);
                Join(here, here + 1, before + 1);
            }
            else
            {
                Join(before, before + 1, here);
                Join(here, before + 1, here + 1);
            }
        }
    }

    void AddVertex(Vector3 position, Vector4 uv, Vector3 normal, Color color)
    {
        _vertices.Add(position);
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
