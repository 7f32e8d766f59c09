namespace Corvane.Gallery;

/// <summary>Builds a mesh from flat pieces of ground.</summary>
sealed class LandBuilder
{
    readonly List<Vector3> _positions = [];
    readonly List<Color> _colors = [];
    readonly List<Vector2> _distances = [];
    readonly List<int> _triangles = [];

    /// <summary>Adds a flat piece of ground with four corners, which must be clockwise when seen from above.</summary>
    public void Add(Color color, Vector3 a, Vector3 b, Vector3 c, Vector3 d)
    {
        int first = _positions.Count;
        _positions.AddRange([a, b, c, d]);
        _colors.AddRange([color, color, color, color]);
        _distances.AddRange([default, default, default, default]);
        _triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
    }

    /// <summary>Sets the distance to the shore for each corner of the piece that was added last. Foam appears where the distance is small.</summary>
    public void SetDistances(float a, float b, float c, float d)
    {
        int first = _distances.Count - 4;
        (_distances[first], _distances[first + 1], _distances[first + 2], _distances[first + 3]) = (new(a, 0), new(b, 0), new(c, 0), new(d, 0));
    }

    public static Color Shade(Color color, float factor) => new(color.R * factor, color.G * factor, color.B * factor);

    public Mesh Build(string name)
    {
        var mesh = new Mesh(name);
        mesh.SetPositions(_positions.ToArray());
        mesh.SetColors(_colors.ToArray());
        mesh.SetUV(0, _distances.ToArray());
        mesh.SetTriangles(_triangles.ToArray());
        mesh.ComputeNormals();
        return mesh;
    }
}
