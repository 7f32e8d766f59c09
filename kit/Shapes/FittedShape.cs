namespace Corvane.Kit;

/// <summary>A shape that is drawn anew for each size, so that its details keep theirs.</summary>
public abstract record FittedShape : DrawnShape
{
    Vector2 _size;

    /// <summary>Its size until a rectangle gives it another one.</summary>
    protected FittedShape(float width, float height) => _size = new(width, height);

    public sealed override Vector2 Size => _size;

    public sealed override DrawnShape For(Vector2 size) => this with { _size = size };
}
