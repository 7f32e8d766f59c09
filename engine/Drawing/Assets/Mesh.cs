using System.Runtime.InteropServices;

namespace Engine;

/// <summary>A shape that consists of triangles. Seen from the front, the corners of each triangle run clockwise.</summary>
/// <remarks>Any thread may fill a new mesh. Once it has been drawn, only the main thread may change it. Changes reach the GPU at the next draw.</remarks>
public sealed class Mesh : Asset
{
    const int Channels = 4;

    static int s_lastNumber;

    readonly List<int[]> _submeshes = [];
    Vector3[] _positions = [];
    Vector3[]? _normals;
    uint[]? _colors;
    readonly (float[]? Values, int Size)[] _uv = new (float[]?, int)[Channels];
    Bounds? _bounds;
    GpuMesh? _gpu;
    bool _changed = true, _isDrawable;

    public Mesh(string name = "") => Name = name;

    public int VertexCount => _positions.Length;
    public int SubmeshCount => _submeshes.Count;

    /// <summary>The box around the mesh, computed from its positions. Set it if a shader moves vertices out of that box.</summary>
    public Bounds Bounds { get => _bounds ??= ComputeBounds(); set => _bounds = value; }

    public ReadOnlySpan<Vector3> Positions => _positions;
    public ReadOnlySpan<int> Triangles(int submesh = 0) => submesh < _submeshes.Count ? _submeshes[submesh] : [];

    /// <summary>Finds the nearest triangle whose front a ray hits. Returns false if there is none.</summary>
    /// <param name="ray">The ray, in the mesh's own space.</param>
    /// <param name="distance">The distance to the hit, or infinity if the ray hits nothing.</param>
    public bool Hit(Ray ray, out float distance)
    {
        distance = float.PositiveInfinity;
        foreach (int[] triangles in _submeshes)
            for (int i = 0; i + 2 < triangles.Length; i += 3)
                if (MeetsFront(ray, _positions[triangles[i]], _positions[triangles[i + 1]], _positions[triangles[i + 2]], out float at) && at < distance)
                    distance = at;
        return distance < float.PositiveInfinity;
    }

    public void Clear()
    {
        _submeshes.Clear();
        _positions = [];
        _normals = null;
        _colors = null;
        Array.Clear(_uv);
        Changed();
    }

    public void SetPositions(ReadOnlySpan<Vector3> positions)
    {
        _positions = positions.ToArray();
        _bounds = null;
        Changed();
    }

    public void SetNormals(ReadOnlySpan<Vector3> normals)
    {
        _normals = normals.ToArray();
        Changed();
    }

    public void SetColors(ReadOnlySpan<Color> colors)
    {
        _colors = new uint[colors.Length];
        for (int i = 0; i < colors.Length; i++)
            _colors[i] = CanvasVertex.Pack(colors[i]);
        Changed();
    }

    /// <summary>Sets the texture coordinates of all vertices in a channel from 0 to 3. Shaders may also use a channel for other data.</summary>
    public void SetUV(int channel, ReadOnlySpan<Vector2> values) => SetUV(channel, MemoryMarshal.Cast<Vector2, float>(values), 2);

    public void SetUV(int channel, ReadOnlySpan<Vector3> values) => SetUV(channel, MemoryMarshal.Cast<Vector3, float>(values), 3);
    public void SetUV(int channel, ReadOnlySpan<Vector4> values) => SetUV(channel, MemoryMarshal.Cast<Vector4, float>(values), 4);

    /// <summary>Sets the triangles of a submesh, as three vertex indices each. If the submesh doesn't exist yet, it is added.</summary>
    public void SetTriangles(ReadOnlySpan<int> indices, int submesh = 0)
    {
        while (_submeshes.Count <= submesh)
            _submeshes.Add([]);
        _submeshes[submesh] = indices.ToArray();
        Changed();
    }

    /// <summary>Computes the normals from the triangles. Edges look smooth where triangles share vertices.</summary>
    public void ComputeNormals()
    {
        var normals = new Vector3[_positions.Length];
        foreach (int[] triangles in _submeshes)
            for (int i = 0; i + 2 < triangles.Length; i += 3)
            {
                int a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
                // The cross product is longer for larger triangles, so tiny ones hardly change the result.
                var normal = Vector3.Cross(_positions[b] - _positions[a], _positions[c] - _positions[a]);
                normals[a] += normal;
                normals[b] += normal;
                normals[c] += normal;
            }
        foreach (ref var normal in normals.AsSpan())
            normal = normal.LengthSquared() > 0 ? Vector3.Normalize(normal) : Vector3.UnitY;
        _normals = normals;
        Changed();
    }

    /// <summary>Gives each triangle its own vertices and its own normal, so that all faces look flat.</summary>
    public void Facet()
    {
        int[] corners = [.. _submeshes.SelectMany(triangles => triangles)];
        if (_colors != null)
            _colors = Array.ConvertAll(corners, corner => _colors[corner]);
        for (int channel = 0; channel < Channels; channel++)
            if (_uv[channel] is ({ } values, var size))
                _uv[channel] = ([.. corners.SelectMany(corner => values[(corner * size)..((corner + 1) * size)])], size);
        SetPositions(Array.ConvertAll(corners, corner => _positions[corner]));
        for (int submesh = 0, next = 0; submesh < _submeshes.Count; submesh++)
            SetTriangles([.. _submeshes[submesh].Select(_ => next++)], submesh);
        ComputeNormals();
    }

    /// <summary>Returns a copy of the mesh, transformed by a matrix. If the matrix mirrors the mesh, its faces still point outwards.</summary>
    public Mesh Transformed(Matrix4x4 by)
    {
        Matrix4x4.Invert(by, out var inverse);
        var forNormals = Matrix4x4.Transpose(inverse);
        var copy = new Mesh(Name) { _positions = Array.ConvertAll(_positions, position => Vector3.Transform(position, by)), _colors = _colors };
        if (_normals != null)
            copy._normals = Array.ConvertAll(_normals, normal => Vector3.Normalize(Vector3.TransformNormal(normal, forNormals)));
        _uv.CopyTo(copy._uv, 0);
        bool isMirrored = by.GetDeterminant() < 0;
        foreach (int[] triangles in _submeshes)
        {
            int[] own = [.. triangles];
            for (int i = 0; isMirrored && i + 2 < own.Length; i += 3)
                (own[i], own[i + 1]) = (own[i + 1], own[i]);
            copy._submeshes.Add(own);
        }
        return copy;
    }

    /// <summary>Joins several meshes into a new one, each moved by its offset. Keeps positions, normals and colours, but no texture coordinates.</summary>
    internal static Mesh Join(string name, IReadOnlyList<(Mesh Mesh, Vector3 At)> pieces)
    {
        var joined = new Mesh(name);
        int count = pieces.Sum(piece => piece.Mesh.VertexCount), first = 0;
        Vector3[] positions = new Vector3[count], normals = new Vector3[count];
        uint[] colors = new uint[count];
        var triangles = new List<int>();
        foreach (var (mesh, at) in pieces)
        {
            for (int i = 0; i < mesh.VertexCount; i++)
            {
                positions[first + i] = mesh._positions[i] + at;
                normals[first + i] = mesh._normals?[i] ?? Vector3.UnitY;
                colors[first + i] = mesh._colors?[i] ?? uint.MaxValue;
            }
            foreach (int[] submesh in mesh._submeshes)
                foreach (int index in submesh)
                    triangles.Add(first + index);
            first += mesh.VertexCount;
        }
        (joined._positions, joined._normals, joined._colors) = (positions, normals, colors);
        joined.SetTriangles(triangles.ToArray());
        return joined;
    }

    /// <summary>A number that only this mesh has. Solid draws are sorted by it, so that those with the same mesh follow one another.</summary>
    internal int Number { get; } = Interlocked.Increment(ref s_lastNumber);

    /// <summary>Uploads the mesh to the GPU if it has changed. Returns null if the mesh is empty or its triangles are invalid.</summary>
    internal GpuMesh? Prepare(GpuDevice device)
    {
        if (_gpu?.Device != device)
        {
            _gpu = new(device, $"Mesh '{Name}'");
            _changed = true;
        }
        if (_changed)
        {
            _changed = false;
            _isDrawable = _positions.Length > 0 && TrianglesFit();
            if (_isDrawable)
                _gpu.Fill(new(_positions, Fitting(_normals, "normals"), Fitting(_colors, "colours"), _uv, _submeshes));
        }
        return _isDrawable ? _gpu : null;
    }

    protected override void OnDispose() => _gpu?.Dispose();

    void SetUV(int channel, ReadOnlySpan<float> values, int size)
    {
        _uv[channel] = (values.ToArray(), size);
        Changed();
    }

    void Changed() => _changed = true;

    Bounds ComputeBounds()
    {
        if (_positions.Length == 0)
            return Bounds.Empty;
        Vector3 min = _positions[0], max = min;
        foreach (var position in _positions)
        {
            min = Vector3.Min(min, position);
            max = Vector3.Max(max, position);
        }
        return new(min, max);
    }

    /// <summary>Whether all triangles refer to existing vertices. Missing vertices crash some drivers.</summary>
    bool TrianglesFit()
    {
        foreach (int[] triangles in _submeshes)
            foreach (int index in triangles)
                if ((uint)index >= (uint)_positions.Length)
                {
                    Log.Error($"Mesh '{Name}' has {_positions.Length} vertices, but a triangle names vertex {index}; it isn't drawn.", this);
                    return false;
                }
        return true;
    }

    /// <summary>Returns the given vertex data, or null if its length doesn't match the number of vertices.</summary>
    T[]? Fitting<T>(T[]? channel, string what)
    {
        if (channel == null || channel.Length == _positions.Length)
            return channel;
        Log.Error($"Mesh '{Name}' has {_positions.Length} vertices but {channel.Length} {what}; it is drawn without them.", this);
        return null;
    }

    static bool MeetsFront(Ray ray, Vector3 a, Vector3 b, Vector3 c, out float distance)
    {
        distance = 0;
        Vector3 ab = b - a, ac = c - a;
        // The corners run clockwise as seen from the front, so this normal points to the front.
        var normal = Vector3.Cross(ab, ac);
        float against = -Vector3.Dot(ray.Direction, normal);
        if (against <= 0)
            return false;
        var offset = ray.Origin - a;
        distance = Vector3.Dot(offset, normal) / against;
        var across = Vector3.Cross(offset, ray.Direction);
        float u = Vector3.Dot(ac, across), v = -Vector3.Dot(ab, across);
        return distance > 0 && u >= 0 && v >= 0 && u + v <= against;
    }
}
