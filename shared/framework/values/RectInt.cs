namespace Corvane;

/// <summary>A rectangle of grid cells. The cells at <see cref="xMax"/> and <see cref="yMax"/> lie outside.</summary>
public struct RectInt(int x, int y, int width, int height)
{
    public int x = x;
    public int y = y;
    public int width = width;
    public int height = height;

    public readonly int xMax => x + width;

    public readonly int yMax => y + height;

    /// <summary>All cells, column by column.</summary>
    public readonly IEnumerable<Vector2Int> Cells
    {
        get
        {
            for (int column = x; column < xMax; column++)
                for (int row = y; row < yMax; row++)
                    yield return new(column, row);
        }
    }

    /// <summary>Returns the index of a cell in <see cref="Cells"/>.</summary>
    public readonly int IndexOf(Vector2Int cell) => (cell.x - x) * height + cell.y - y;

    public readonly bool Contains(Vector2Int cell) =>
        cell.x >= x && cell.y >= y && cell.x < xMax && cell.y < yMax;

    /// <summary>Returns the nearest cell of this rectangle. For a cell inside, this is the cell itself.</summary>
    public readonly Vector2Int GetNearest(Vector2Int cell) => new(Math.Clamp(cell.x, x, xMax - 1), Math.Clamp(cell.y, y, yMax - 1));
}
