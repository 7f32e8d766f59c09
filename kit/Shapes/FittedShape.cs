namespace Corvane.Kit;

/// <summary>The base class of shapes that are redrawn for each size instead of being stretched. So their details always have the same size.</summary>
public abstract record FittedShape : DrawnShape
{
    Vector2 _size;

    /// <summary>Sets the initial size in UI units. <see cref="ForSize"/> creates the same shape in other sizes.</summary>
    protected FittedShape(float width, float height) => _size = new(width, height);

    public sealed override Vector2 Size => _size;

    public sealed override DrawnShape ForSize(Vector2 size) => this with { _size = size };
}
