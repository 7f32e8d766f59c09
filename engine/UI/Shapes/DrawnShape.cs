using SkiaSharp;

namespace Engine;

/// <summary>A shape that is drawn by code with Skia and then kept as a picture, one for each scale. Equal shapes share their pictures.</summary>
public abstract record DrawnShape
{
    /// <summary>The size in UI units. For shapes with a <see cref="Border"/>, the smallest size that shows all corners in full.</summary>
    public abstract Vector2 Size { get; }

    /// <summary>The edges that keep their size when the shape is stretched to its rectangle, in UI units.</summary>
    public virtual Edges Border => default;

    /// <summary>How far the drawing extends beyond its rectangle, for example with a shadow, in UI units.</summary>
    public virtual Edges Overhang => default;

    /// <summary>Returns the shape to draw in a rectangle of this size. Override it for shapes that would look wrong when they are stretched.</summary>
    public virtual DrawnShape ForSize(Vector2 size) => this;

    /// <summary>Draws the shape in UI units. As usual in Skia, (0, 0) is the top left corner and y points down.</summary>
    public abstract void Draw(SKCanvas canvas);
}
