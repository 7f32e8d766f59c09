using SkiaSharp;

namespace Corvane.Kit;

/// <summary>What fills a bar, with a thin light streak.</summary>
sealed record BarFillShape(Tone Tone, float Height) : DrawnShape
{
    public override Vector2 Size => new(Height + 2, Height);
    public override Edges Border => new(Height / 2, 0, Height / 2, 0);

    public override void Draw(SKCanvas canvas)
    {
        canvas.Fill(new SKRect(0, 0, Size.X, Height), Height / 2, Tone.Face);
        canvas.Fill(new SKRect(Height * .35f, Height * .16f, Size.X - Height * .35f, Height * .36f), Height * .1f, Tone.Light);
    }
}
