namespace Corvane;

/// <summary>The shape to which a sprite is cut. UV contains positions within the sprite, from 0 to 1, wherever the sprite is in its texture.</summary>
sealed record CutOutShape(Vector3[] Vertices, Vector2[] UV, int[] Triangles)
{
    /// <summary>Takes the shape of a mesh. Its texture coordinates are passed separately, because they can't be read from it.</summary>
    /// <param name="textureRect">The part of the texture that the sprite covers, from 0 to 1.</param>
    public static CutOutShape Create(Mesh mesh, Vector2[] textureUV, RectF textureRect) => new(
        mesh.Positions.ToArray(),
        Array.ConvertAll(textureUV, point => (point - textureRect.Min) / textureRect.Size),
        mesh.Triangles().ToArray());

    /// <summary>Creates a scaled mesh of the shape. The caller must dispose it.</summary>
    public Mesh CreateMesh(string name, Vector3 scale, RectF textureRect)
    {
        var mesh = new Mesh(name);
        mesh.SetPositions(Array.ConvertAll(Vertices, point => point * scale));
        mesh.SetUV(0, Array.ConvertAll(UV, point => point * textureRect.Size + textureRect.Min));
        mesh.SetTriangles(Triangles);
        return mesh;
    }
}
