/*
 * Strokes two open curves, first the shoulders and then the hook, each one twice: a wider line
 * shifted down, then a narrower one in place, so that the first stays visible as a lower rim. Both
 * curves meet at height 46 in the middle, so that point must stay the same in both.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A clothes hanger that carries a card. Its hook hangs over a rail.</summary>
public sealed record HookShape(float Width = 200) : DrawnShape
{
    public override Vector2 Size => new(Width, 78);
    public override Edges Overhang => new(8, 8, 8, 14);

    public override void Draw(SKCanvas canvas)
    {
        float middle = Width / 2;
        Line(canvas, Shoulders(middle), 15, Palette.Sign.Lip, 4);
        Line(canvas, Shoulders(middle), 13, Palette.Sign.Light, 0);
        Line(canvas, Hook(middle), 9, Color.Hex(0x7A6A58), 3);
        Line(canvas, Hook(middle), 6, Color.Hex(0xE9E2D4), 0);
    }

    SKPath Shoulders(float middle)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(8, 74);
        // The control points mirror each other: at a width of 200, they are at x = 60 and x = 140.
        path.QuadTo(middle * .6f, 50, middle, 46);
        path.QuadTo(Width - middle * .6f, 50, Width - 8, 74);
        return path.Detach();
    }

    static SKPath Hook(float middle)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(middle, 46);
        path.LineTo(middle, 34);
        path.CubicTo(middle + 26, 28, middle + 24, 4, middle, 4);
        path.CubicTo(middle - 13, 4, middle - 18, 12, middle - 18, 20);
        return path.Detach();
    }

    /// <summary>
    /// Disposes the path after drawing it, so each call needs a newly built one.
    /// </summary>
    static void Line(SKCanvas canvas, SKPath path, float width, Color color, float drop)
    {
        using var line = Brush.Pen(color, width);
        canvas.Save();
        canvas.Translate(0, drop);
        canvas.DrawPath(path, line);
        canvas.Restore();
        path.Dispose();
    }
}
