using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A white disc with a ring that shows progress.</summary>
/// <param name="Tone">The colours of the ring.</param>
/// <param name="Left">The filled share of the ring, from 0 to 1.</param>
/// <param name="Radius">The radius of the disc.</param>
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
