using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The filled part of a progress bar, with a thin light streak.</summary>
/// <param name="Tone">The colours.</param>
/// <param name="Thickness">The height of a horizontal bar, or the width of a vertical one.</param>
/// <param name="IsVertical">Whether the bar is vertical.</param>
public sealed record BarFillShape(Tone Tone, float Thickness, bool IsVertical = false) : DrawnShape
{
    public override Vector2 Size => IsVertical ? new(Thickness, Thickness + 2) : new(Thickness + 2, Thickness);
    public override Edges Border => IsVertical ? new(0, Thickness / 2) : new(Thickness / 2, 0);

    public override void Draw(SKCanvas canvas)
    {
        float from = Thickness * .16f, to = Thickness * .36f, end = Thickness * .35f;
        canvas.Fill(new SKRect(0, 0, Size.X, Size.Y), Thickness / 2, Tone.Face);
        canvas.Fill(IsVertical ? new(from, end, to, Size.Y - end) : new(end, from, Size.X - end, to), Thickness * .1f, Tone.Light);
    }
}
