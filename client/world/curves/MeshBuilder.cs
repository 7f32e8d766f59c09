namespace Corvane.World;

/// <summary>Builds the mesh of generated geometry: roads, curbs, walls, cliffs.</summary>
/// <remarks>This part adds single shapes and writes everything into a mesh. The others add strips, convert outlines, and manage submeshes.</remarks>
/// <param name="hasNormal">Whether <see cref="FillMesh"/> can compute normals. The normals that callers pass with a shape have no effect.</param>
/// <param name="hasColor">Whether vertices have colours. Otherwise, the colours that callers pass have no effect.</param>
public sealed partial class MeshBuilder(bool hasNormal = false, bool hasColor = false)
{
    static int s_meshCount;

    readonly List<Vector3> _vertices = [];
    readonly List<Vector4> _uvs = [];
    readonly List<Color>? _colors = hasColor ? [] : null;

    public int VertexCount => _vertices.Count;

    /// <summary>Writes the collected geometry into a mesh, and clears the builder.</summary>
    /// <param name="mesh">The mesh to overwrite. Null creates a new one.</param>
    /// <param name="recalculateNormals">Whether to compute normals. Has no effect if the builder was created without them.</param>
    /// <returns>The key of each submesh, as in <see cref="SetSubmesh"/>. Null if there is only one submesh.</returns>
    public int[]? FillMesh(ref Mesh? mesh, bool recalculateNormals = false)
    {
        if (mesh == null)
        {
            s_meshCount++;
            mesh = new Mesh($"#{s_meshCount}");
        }
        mesh.Clear();
        mesh.SetPositions(_vertices.ToArray());
        if (_colors != null)
            mesh.SetColors(_colors.ToArray());
        for (int i = 0; i < _submeshes.Count; i++)
            mesh.SetTriangles(_submeshes.GetAt(i).Value.ToArray(), i);
        mesh.SetUV(0, _uvs.ToArray());
        if (recalculateNormals && hasNormal)
            mesh.ComputeNormals();
        int[]? keys = _submeshes.Count > 1 ? [.. _submeshes.Keys] : null;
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
        // There must always be a submesh for new triangles.
        SetSubmesh(0);
    }

    /// <summary>Adds a triangle that shares no vertices with others. Seen from the front, its corners must run clockwise.</summary>
    /// <returns>The index of the triangle. Only valid if this method has added all others, too.</returns>
    public int AddTriangle(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 normal, Color color, Vector2 uv0, Vector2 uv1, Vector2 uv2)
    {
        AddPoints([p0, p1, p2], [0, 1, 2], [uv0.AsVector4(), uv1.AsVector4(), uv2.AsVector4()], color);
        return (VertexCount - 1) / 3;
    }

    /// <summary>Adds a rectangle. Seen from the front, its corners are bottom left, bottom right, top left and top right.</summary>
    public void AddQuad(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, Vector3 normal, Color color, Vector4 uv0, Vector4 uv1, Vector4 uv2, Vector4 uv3) =>
        AddPoints([p0, p1, p2, p3], [0, 2, 1, 2, 3, 1], [uv0, uv1, uv2, uv3], color);

    /// <summary>Adds vertices and the triangles between them. The indices refer to <paramref name="vertices"/>.</summary>
    public void AddPoints(IReadOnlyList<Vector3> vertices, IReadOnlyList<int> indices, IReadOnlyList<Vector4>? uvs, Color color)
    {
        int first = VertexCount;
        for (int i = 0; i < vertices.Count; i++)
            AddVertex(vertices[i], uvs?[i] ?? default, color);
        AddTriangles([.. indices.Select(index => first + index)]);
    }

    void AddVertex(Vector3 position, Vector4 uv, Color color)
    {
        _vertices.Add(position);
        _uvs.Add(uv);
        _colors?.Add(color);
    }
}
