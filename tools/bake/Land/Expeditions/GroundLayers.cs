using Corvane.Bake.Models;

namespace Corvane.Bake.Land;

/// <summary>Adds flat layers, such as grass, sand or water, to one block of an expedition's ground.</summary>
/// <remarks>Points are positions on the map, in squares.</remarks>
/// <param name="kit">The kit, placed at the first corner of the block, with <see cref="ModelBaker.UnitsPerCell"/> as its scale.</param>
/// <param name="block">The squares of the block.</param>
sealed class GroundLayers(Kit kit, RectInt block)
{
    /// <summary>How far a block of the ground overlaps the next one, in squares. Otherwise the rounded positions in model files would leave gaps.</summary>
    const float Overlap = .004f;

    /// <summary>The number of parts into which each side of a square is divided at the edge of a layer.</summary>
    const int Steps = Shape.Steps;

    /// <summary>Covers a whole square.</summary>
    /// <param name="height">The height of the layer, in squares.</param>
    /// <param name="paint">Returns the colour at a point.</param>
    public void Cover(Vector2Int square, float height, Func<Vector2, Paint> paint) => AddFace(GetOutline(square), height, paint);

    /// <summary>Covers all points of the block where a function returns a positive value.</summary>
    /// <param name="value">Returns the value at a point. It should be the approximate distance to the edge of the layer, in squares.</param>
    /// <param name="height">The height of the layer, in squares.</param>
    /// <param name="paint">Returns the colour at a point.</param>
    public void Spread(Func<Vector2, float> value, float height, Func<Vector2, Paint> paint)
    {
        var values = new float[Steps + 1, Steps + 1];
        foreach (var square in block.Cells)
        {
            var (least, most) = Measure(square, value, values);
            if (most <= 0)
                continue;
            if (least > 0)
                Cover(square, height, paint);
            else
                CoverPart(square, values, height, paint);
        }
    }

    /// <summary>Calculates the values at the corners of all parts of a square, and returns the smallest and the largest one.</summary>
    static (float Least, float Most) Measure(Vector2Int square, Func<Vector2, float> value, float[,] values)
    {
        var (least, most) = (float.MaxValue, float.MinValue);
        for (int x = 0; x <= Steps; x++)
            for (int y = 0; y <= Steps; y++)
            {
                values[x, y] = value(GetCorner(square, x, y));
                (least, most) = (MathF.Min(least, values[x, y]), MathF.Max(most, values[x, y]));
            }
        return (least, most);
    }

    /// <summary>Covers the part of a square where the values are positive.</summary>
    void CoverPart(Vector2Int square, float[,] values, float height, Func<Vector2, Paint> paint)
    {
        for (int x = 0; x < Steps; x++)
            for (int y = 0; y < Steps; y++)
                AddFace(Cut([Corner(x, y), Corner(x + 1, y), Corner(x + 1, y + 1), Corner(x, y + 1)]), height, paint);

        (Vector2 At, float Value) Corner(int x, int y) => (GetCorner(square, x, y), values[x, y]);
    }

    static Vector2 GetCorner(Vector2Int square, int x, int y) => new Vector2(square.x, square.y) + new Vector2(x, y) / Steps;

    /// <summary>Returns the outline of a square. At the edge of the block it extends a little farther, to overlap the next block.</summary>
    Vector2[] GetOutline(Vector2Int square)
    {
        float right = square.x + 1 + (square.x + 1 == block.xMax ? Overlap : 0), bottom = square.y + 1 + (square.y + 1 == block.yMax ? Overlap : 0);
        return [new(square.x, square.y), new(right, square.y), new(right, bottom), new(square.x, bottom)];
    }

    /// <summary>Returns the outline of the area in which a value is positive, within a small square.</summary>
    /// <param name="corners">The corners of the square, each with the value there.</param>
    static Vector2[] Cut(ReadOnlySpan<(Vector2 At, float Value)> corners)
    {
        var outline = new List<Vector2>();
        for (int i = 0; i < corners.Length; i++)
        {
            var (from, to) = (corners[i], corners[(i + 1) % corners.Length]);
            if (from.Value > 0)
                outline.Add(from.At);
            // The edge of the area crosses this side where the value is 0.
            if (from.Value > 0 != to.Value > 0)
                outline.Add(Vector2.Lerp(from.At, to.At, from.Value / (from.Value - to.Value)));
        }
        return [.. outline];
    }

    /// <summary>Adds a flat face. Each of its corners has the colour of the ground at that point.</summary>
    /// <param name="outline">The corners. Does nothing if there are fewer than three.</param>
    void AddFace(ReadOnlySpan<Vector2> outline, float height, Func<Vector2, Paint> paint)
    {
        if (outline.Length < 3)
            return;
        int first = kit.Soup.Paints.Count;
        Span<Vector3> corners = stackalloc Vector3[outline.Length];
        for (int i = 0; i < corners.Length; i++)
            corners[i] = new(outline[i].X - block.x, height, outline[i].Y - block.y);
        kit.Face(new(0, -99, 0), default, corners);
        for (int i = first; i < kit.Soup.Paints.Count; i++)
            kit.Soup.Paints[i] = paint(new Vector2(kit.Soup.Positions[i].X, kit.Soup.Positions[i].Z) / ModelBaker.UnitsPerCell);
    }
}
