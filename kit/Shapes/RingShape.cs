using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A disc with a ring that runs out, as of something that works for a while.</summary>
/// <param name="Tone">Of the ring.</param>
/// <param name="Left">The part that is left.</param>
/// <param name="Radius">Of the disc.</param>
public sealed record RingShape(Tone Tone, float Left, float Radius) : DrawnShape
{
    const float Width = 12;

    public override Vector2 Size => new(2 * Radius);
    public override Edges Overhang => new(10, 8, 10, 18);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, Radius, 5, 5, .3f);
        canvas.Fill(whole, Radius, Palette.White);
        canvas.Line(whole.Shrink(5), Radius - 5, Palette.Biscuit, Width);
        using var ring = Brush.Pen(Tone.Face, Width);
        canvas.DrawArc(whole.Shrink(5 + Width / 2), -90, 360 * Left, false, ring);
    }
}
