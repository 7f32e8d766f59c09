namespace Engine;

/// <summary>Attaches a rectangle to its parent. All values are fractions: (0, 0) is the bottom left corner, (1, 1) the top right corner.</summary>
/// <param name="Min">The point of the parent to which the rectangle's bottom left corner is attached.</param>
/// <param name="Max">The point of the parent for the top right corner. If it isn't <paramref name="Min"/>, the rectangle stretches with its parent.</param>
/// <param name="Pivot">The point of the rectangle itself that counts as its position.</param>
public readonly record struct Anchor(Vector2 Min, Vector2 Max, Vector2 Pivot)
{
    public static Anchor Center => At(.5f, .5f);
    public static Anchor Top => At(.5f, 1);
    public static Anchor Bottom => At(.5f, 0);
    public static Anchor Left => At(0, .5f);
    public static Anchor Right => At(1, .5f);
    public static Anchor TopLeft => At(0, 1);
    public static Anchor TopRight => At(1, 1);
    public static Anchor BottomLeft => At(0, 0);
    public static Anchor BottomRight => At(1, 0);

    /// <summary>The rectangle fills its parent, except for its <see cref="UIRect.Margins"/>.</summary>
    public static Anchor Fill => new(Vector2.Zero, Vector2.One, new(.5f));
    public static Anchor FillTop => new(new(0, 1), Vector2.One, new(.5f, 1));
    public static Anchor FillLeft => new(Vector2.Zero, new(0, 1), new(0, .5f));
    public static Anchor FillBottom => new(Vector2.Zero, new(1, 0), new(.5f, 0));

    /// <summary>Returns an anchor that attaches a point of the rectangle to the same point of its parent, for example corner to corner.</summary>
    public static Anchor At(float x, float y) => new(new(x, y), new(x, y), new(x, y));
}
