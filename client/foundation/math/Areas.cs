namespace Corvane;

public static partial class MathUtils
{
    public static RectF ToFloatRect(this RectInt rect) => new(rect.x, rect.y, rect.width, rect.height);

    /// <summary>Returns the corners: bottom left, top left, top right, bottom right.</summary>
    public static IEnumerable<Vector2> GetCorners(this RectF rect)
    {
        yield return rect.Min;
        yield return new(rect.X, rect.Top);
        yield return rect.Max;
        yield return new(rect.Right, rect.Y);
    }

    /// <summary>Multiplies both the position and the size of a rectangle.</summary>
    public static RectF Scale(this RectF rect, float scaleX, float scaleY) => new(rect.X * scaleX, rect.Y * scaleY, rect.Width * scaleX, rect.Height * scaleY);

    /// <inheritdoc cref="Scale(RectF, float, float)"/>
    public static RectF Scale(this RectF rect, float value) => rect.Scale(value, value);

    /// <summary>Returns whether two rectangles share a cell. False if they only touch each other.</summary>
    public static bool Intersects(this RectInt a, RectInt b) => a.x < b.xMax && b.x < a.xMax && a.y < b.yMax && b.y < a.yMax;

    public static bool Contains(this RectInt a, RectInt b) => a.x <= b.x && a.xMax >= b.xMax && a.y <= b.y && a.yMax >= b.yMax;

    /// <summary>Returns the cells around a rectangle: below and above each column, then left and right of each row.</summary>
    /// <param name="exceptEdges">Whether to leave out the four cells at the corners.</param>
    public static IEnumerable<Vector2Int> allPositionsOutside(this RectInt rect, bool exceptEdges = true)
    {
        int offset = exceptEdges ? 0 : 1;
        for (int x = rect.x - offset; x < rect.xMax + offset; x++)
        {
            yield return new(x, rect.y - 1);
            yield return new(x, rect.yMax);
        }
        for (int y = rect.y; y < rect.yMax; y++)
        {
            yield return new(rect.x - 1, y);
            yield return new(rect.xMax, y);
        }
    }

    public static Bounds ToFlat(this Bounds bounds) => new(bounds.Min with { Y = 0 }, bounds.Max with { Y = 0 });
}
