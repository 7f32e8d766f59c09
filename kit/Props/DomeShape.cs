using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A glass dome that covers a precious item.</summary>
public sealed record DomeShape() : FittedShape(200, 300)
{
    public override Edges Overhang => new(4, 30, 4, 4);

    public override void Draw(SKCanvas canvas)
    {
        using var glass = Outline();
        canvas.Fill(glass, Color.Hex(0xE4F6FF).Fade(.24f));
        using var line = Brush.Pen(Palette.White.Fade(.85f), 5);
        canvas.DrawPath(glass, line);
        var knob = SKRect.Create(Size.X / 2 - 15, -24, 30, 30);
        canvas.Fill(knob, 15, Palette.White.Fade(.9f));
        // The reflection on the left side: a curve, and a short line below it.
        using var reflection = Brush.Pen(Palette.White.Fade(.6f), 13);
        canvas.DrawArc(SKRect.Create(26, 26, Size.X - 52, Size.X - 52), 188, 44, false, reflection);
        canvas.DrawLine(29, Size.X / 2 + 26, 29, Size.X / 2 + 66, reflection);
    }

    SKPath Outline()
    {
        float radius = Size.X / 2;
        using var path = new SKPathBuilder();
        path.MoveTo(0, Size.Y);
        path.LineTo(0, radius);
        path.ArcTo(new SKRect(0, 0, Size.X, 2 * radius), 180, 180, false);
        path.LineTo(Size.X, Size.Y);
        path.Close();
        return path.Detach();
    }
}
