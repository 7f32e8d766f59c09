namespace Engine;

/// <summary>An axis-aligned rectangle. X and Y are its bottom left corner.</summary>
public readonly record struct RectF(float X, float Y, float Width, float Height)
{
    public static RectF FromCorners(Vector2 min, Vector2 max) => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);

    /// <summary>Returns the smallest rectangle that contains all points. There must be at least one.</summary>
    public static RectF Around(ReadOnlySpan<Vector2> points)
    {
        Vector2 min = points[0], max = min;
        foreach (var point in points)
        {
            min = Vector2.Min(min, point);
            max = Vector2.Max(max, point);
        }
        return FromCorners(min, max);
    }

    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Min => new(X, Y);
    public Vector2 Max => new(Right, Top);
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);
    public bool Contains(Vector2 point) => point.X >= X && point.Y >= Y && point.X < Right && point.Y < Top;
    public bool Overlaps(RectF other) => X < other.Right && other.X < Right && Y < other.Top && other.Y < Top;

    /// <summary>Returns the size of the area that lies in both rectangles, or 0 if they don't overlap.</summary>
    public float GetOverlap(RectF other) =>
        MathF.Max(0, MathF.Min(Right, other.Right) - MathF.Max(X, other.X)) * MathF.Max(0, MathF.Min(Top, other.Top) - MathF.Max(Y, other.Y));

    /// <summary>Returns the smallest rectangle that contains both.</summary>
    public RectF Union(RectF other) => FromCorners(Vector2.Min(Min, other.Min), Vector2.Max(Max, other.Max));

    public RectF Shift(Vector2 by) => new(X + by.X, Y + by.Y, Width, Height);

    public RectF Grow(float by) => new(X - by, Y - by, Width + 2 * by, Height + 2 * by);
}
