namespace Corvane.World;

/// <summary>Round spots on painted grids.</summary>
static class Brush
{
    /// <summary>The cells that a spot covers: fully in its middle, and less and less towards its edge.</summary>
    /// <param name="middle">In cells of the grid.</param>
    /// <param name="radius">In cells.</param>
    /// <param name="size">Of the grid.</param>
    public static IEnumerable<(Vector2Int Cell, float Weight)> Cells(Vector2 middle, float radius, Vector2Int size)
    {
        int reach = (int)MathF.Ceiling(radius), side = (int)MathF.Ceiling(2 * radius);
        int left = (int)MathF.Round(middle.X - reach), bottom = (int)MathF.Round(middle.Y - reach);
        for (int y = Math.Max(0, bottom); y < Math.Min(size.y, bottom + side); y++)
            for (int x = Math.Max(0, left); x < Math.Min(size.x, left + side); x++)
                yield return (new(x, y), 1 - Math.Clamp(Vector2.Distance(middle, new(x, y)) / radius, 0, 1));
    }
}
