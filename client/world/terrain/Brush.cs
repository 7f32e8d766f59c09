namespace Corvane.World;

/// <summary>Finds the cells that a round brush changes in a painted grid, such as the density of grass. Only editing tools paint.</summary>
static class Brush
{
    /// <summary>Returns the grid's cells in a square around the spot. Their weight falls linearly from 1 at the centre to 0 at the radius and beyond.</summary>
    /// <param name="middle">The centre of the spot, in cells. Tools should round it and the radius: with fractions, one row and column can be cut off.</param>
    public static IEnumerable<(Vector2Int Cell, float Weight)> Cells(Vector2 middle, float radius, Vector2Int gridSize)
    {
        int side = (int)MathF.Ceiling(2 * radius);
        var corner = MathUtils.Round(middle - new Vector2(MathF.Ceiling(radius)));
        for (int y = Math.Max(0, corner.y); y < Math.Min(gridSize.y, corner.y + side); y++)
            for (int x = Math.Max(0, corner.x); x < Math.Min(gridSize.x, corner.x + side); x++)
                yield return (new(x, y), MathF.Max(0, 1 - Vector2.Distance(middle, new(x, y)) / radius));
    }
}
