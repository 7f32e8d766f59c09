using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A glass dome that covers a precious item.</summary>
public sealed record DomeShape() : FittedShape(200, 300)
{
    /// <summary>The diameter of the knob on top of the dome.</summary>
    const float Knob = 30;

    // Space for the knob, and for the outer half of the white line around the glass.
    public override Edges Overhang => new(4, Knob, 4, 4);

    /// <summary>The radius of the semicircle at the top of the dome. Below it, the sides are straight.</summary>
    float Radius => Size.X / 2;

    public override void Draw(SKCanvas canvas)
    {
        using var glass = Outline();
        canvas.Fill(glass, Color.Hex(0xE4F6FF).Fade(.24f));
        using var line = Brush.Pen(Palette.White.Fade(.85f), 5);
        canvas.DrawPath(glass, line);
        // A small part of the knob lies on the glass.
        canvas.Dot(Radius, -.3f * Knob, Knob / 2, Palette.White.Fade(.9f));
        DrawReflection(canvas);
    }

    SKPath Outline()
    {
        using var path = new SKPathBuilder();
        path.MoveTo(0, Size.Y);
        path.LineTo(0, Radius);
        path.ArcTo(new SKRect(0, 0, Size.X, 2 * Radius), 180, 180, false);
        path.LineTo(Size.X, Size.Y);
        path.Close();
        return path.Detach();
    }

    /// <summary>Draws a curve along the upper left edge of the glass, and a short vertical line below it.</summary>
    void DrawReflection(SKCanvas canvas)
    {
        const float inset = 26, lineLength = 40;
        using var pen = Brush.Pen(Palette.White.Fade(.6f), 13);
        canvas.DrawArc(new SKRect(0, 0, Size.X, 2 * Radius).Shrink(inset), 188, 44, false, pen);
        float x = inset + 3, top = Radius + inset;
        canvas.DrawLine(x, top, x, top + lineLength, pen);
    }
}
