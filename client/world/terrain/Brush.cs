namespace Corvane.World;

/// <summary>Finds the cells of a grid that a round brush changes. The caller changes them.</summary>
static class Brush
{
    /// <summary>Returns the grid's cells in the square around a spot. Their weight falls linearly from 1 at its centre to 0 at its edge and beyond.</summary>
    /// <param name="middle">The centre of the spot, in cells. If it or the radius has a fraction, the spot's last row and column can be missing.</param>
    public static IEnumerable<(Vector2Int Cell, float Weight)> Cells(Vector2 middle, float radius, Vector2Int gridSize)
    {
        int side = (int)MathF.Ceiling(2 * radius);
        var corner = MathUtils.Round(middle - new Vector2(MathF.Ceiling(radius)));
        for (int y = Math.Max(0, corner.y); y < Math.Min(gridSize.y, corner.y + side); y++)
            for (int x = Math.Max(0, corner.x); x < Math.Min(gridSize.x, corner.x + side); x++)
                yield return (new(x, y), MathF.Max(0, 1 - Vector2.Distance(middle, new(x, y)) / radius));
    }
}
