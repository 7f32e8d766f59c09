using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A tab with round upper corners. It has no line at the bottom, where it is connected with its page.</summary>
public sealed record TabShape(Color Face, Color Line, float Radius) : DrawnShape
{
    const float LineWidth = 4;

    public override Vector2 Size => new(2 * Radius + 4, Radius + 4);
    public override Edges Border => new(Radius + 1, Radius + 1, Radius + 1, 1);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.ClipRect(whole);
        whole.Bottom += 2 * Radius;
        canvas.Fill(whole, Radius, Face);
        canvas.Line(whole, Radius, Line, LineWidth, null);
    }
}
