namespace Corvane;

/// <summary>A rectangle of cells; its far edges don't belong to it.</summary>
public struct RectInt(int x, int y, int width, int height)
{
    public int x = x;
    public int y = y;
    public int width = width;
    public int height = height;

    public readonly bool Contains(Vector2Int cell) =>
        cell.x >= x && cell.y >= y && cell.x < x + width && cell.y < y + height;
}
