namespace Corvane.World;

/// <summary>Paints round spots on grids.</summary>
static class Brush
{
    /// <summary>Returns the cells of the square around a round spot, as far as they are in the grid.</summary>
    /// <remarks>Their weight falls from 1 at the centre to 0 at the edge of the spot.</remarks>
    public static IEnumerable<(Vector2Int Cell, float Weight)> Cells(Vector2 middle, float radius, Vector2Int size)
    {
        int reach = (int)MathF.Ceiling(radius), side = (int)MathF.Ceiling(2 * radius);
        int left = (int)MathF.Round(middle.X - reach), bottom = (int)MathF.Round(middle.Y - reach);
        for (int y = Math.Max(0, bottom); y < Math.Min(size.y, bottom + side); y++)
            for (int x = Math.Max(0, left); x < Math.Min(size.x, left + side); x++)
                yield return (new(x, y), 1 - Math.Clamp(Vector2.Distance(middle, new(x, y)) / radius, 0, 1));
    }
}
