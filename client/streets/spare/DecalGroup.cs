namespace Corvane.Streets;

/// <summary>Copies of one picture at several positions.</summary>
public sealed class DecalGroup
{
    /// <summary>The picture. Null hides the whole group.</summary>
    public Sprite? sprite;

    /// <summary>The positions of the picture's copies: the centre of the lower edge of each, on the xy plane of the object.</summary>
    public Vector2[] positions = [];

    public int count => sprite == null ? 0 : positions.Length;

    /// <summary>Adds a rectangle for each copy. The rectangles stand on the xy plane, with their upper edges in the direction of -z.</summary>
    /// <returns>The indices of the triangles.</returns>
    public int[] Generate(List<Vector3> vertices, List<Vector2> uvs)
    {
        if (sprite == null)
            return [];
        var (uv, size) = (sprite.UV, sprite.Pixels.Size / sprite.PixelsPerUnit);
        var indices = new List<int>();
        foreach (var position in positions)
        {
            int first = vertices.Count;
            foreach (var (x, y) in (ReadOnlySpan<(int, int)>)[(0, 1), (0, 0), (1, 1), (1, 0)])
            {
                vertices.Add(new(position.X + (.5f - x) * size.X, position.Y, -y * size.Y));
                uvs.Add(new(uv.X + x * uv.Width, uv.Y + y * uv.Height));
            }
            indices.AddRange([first, first + 1, first + 2, first + 2, first + 1, first + 3]);
        }
        return [.. indices];
    }
}
