namespace Corvane.World;

// Adds strips, such as roads and walls. A strip consists of sections, which are rows of points across it. Each section is joined to the one before.
// Usually a section is a pair of points, one for each edge. The normals that callers pass have no effect. FillMesh can compute them from the triangles.
public sealed partial class MeshBuilder
{
    /// <summary>Whether the next section begins a new strip.</summary>
    bool _newPair;

    /// <summary>Starts a new strip: the next section isn't joined to the previous one. Must be called before the first section of each strip.</summary>
    public void StartPair() => _newPair = true;

    /// <summary>Adds a section of two points. The strip faces up if <paramref name="p0"/> is on the left edge, looking along the strip.</summary>
    public void AddPair(Vector3 p0, Vector3 p1, Vector3 normal, Vector4 uv0, Vector4 uv1, Color color) =>
        AddPairPoints([p0, p1], [uv0, uv1], normal, color);

    /// <summary>Adds a section of any number of points. All sections of a strip must have the same number of points.</summary>
    public void AddPairPoints(ReadOnlySpan<Vector3> points, ReadOnlySpan<Vector4> uvs, Vector3 normal, Color color) =>
        AddSection(points, uvs, color, isReversed: false);

    /// <summary>Adds a section of a raised strip, such as a curb. Its four points enclose the first side, the top and the second side.</summary>
    /// <remarks>Unlike in <see cref="AddPair"/>, the strip faces up if <paramref name="p0"/> is on the right edge.</remarks>
    /// <param name="uvshift">The share of the texture on each of the two sides. The top gets the rest.</param>
    public void AddPairHeight(Vector3 p0, Vector3 p1, float height, float uvshift, Vector3 normal, Vector4 uv0, Vector4 uv1, Color color)
    {
        var up = new Vector3(0, height, 0);
        float side = Math.Clamp(uvshift, 0, 1);
        AddSection([p0, p0 + up, p1 + up, p1], [uv0, Vector4.Lerp(uv0, uv1, side), Vector4.Lerp(uv0, uv1, 1 - side), uv1], color, isReversed: true);
    }

    /// <summary>Adds a section and joins it to the one before, unless it begins a new strip.</summary>
    void AddSection(ReadOnlySpan<Vector3> points, ReadOnlySpan<Vector4> uvs, Color color, bool isReversed)
    {
        for (int i = 0; i < points.Length; i++)
            AddVertex(points[i], uvs[i], color);
        if (!_newPair)
            for (int here = VertexCount - points.Length; here < VertexCount - 1; here++)
            {
                int before = here - points.Length;
                // A triangle faces the other way if two of its corners are exchanged.
                if (isReversed)
                    AddTriangles(before, before + 1, here, here, before + 1, here + 1);
                else
                    AddTriangles(before, here, before + 1, here, here + 1, before + 1);
            }
        _newPair = false;
    }
}
