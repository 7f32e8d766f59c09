namespace Engine;

/// <summary>Where a rectangle sits in its parent: two corners as fractions of the parent, and its own pivot. (0, 0) is the bottom left.</summary>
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

    /// <summary>Fills the parent; set <see cref="UIRect.Margins"/>.</summary>
    public static Anchor Fill => new(Vector2.Zero, Vector2.One, new(.5f));
    public static Anchor FillTop => new(new(0, 1), Vector2.One, new(.5f, 1));
    public static Anchor FillBottom => new(Vector2.Zero, new(1, 0), new(.5f, 0));

    /// <summary>The same point for anchor and pivot.</summary>
    public static Anchor At(float x, float y) => new(new(x, y), new(x, y), new(x, y));
}
