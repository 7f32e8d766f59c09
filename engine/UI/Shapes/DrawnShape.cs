using SkiaSharp;

namespace Engine;

/// <summary>A shape that code draws with Skia, once for each scale at which it is shown. Equal records share the picture.</summary>
public abstract record DrawnShape
{
    /// <summary>In units. For shapes with a <see cref="Border"/>, the smallest size at which all corners are whole.</summary>
    public abstract Vector2 Size { get; }

    /// <summary>Edges that keep their size when the shape is stretched to its rectangle.</summary>
    public virtual Edges Border => default;

    /// <summary>How far shadows and the like reach beyond the rectangle.</summary>
    public virtual Edges Overhang => default;

    /// <summary>The shape for a rectangle of that size. For shapes that can't simply be stretched.</summary>
    public virtual DrawnShape For(Vector2 size) => this;

    /// <summary>Draws in units; (0, 0) is the top left corner and y runs down, as Skia has it.</summary>
    public abstract void Draw(SKCanvas canvas);
}
