using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The lower part of a button. It stays in its position while the face moves.</summary>
sealed record LipShape(Color Color, float Radius, bool HasShadow) : DrawnShape
{
    public override Vector2 Size => new(2 * Radius + 4);
    public override Edges Border => Radius + 1;
    public override Edges Overhang => new(14, 8, 14, 20);

    public override void Draw(SKCanvas canvas)
    {
        if (HasShadow)
            canvas.Shadow(new SKRect(2, 0, Size.X - 2, Size.Y), Radius, 5, 6, .27f);
        canvas.Fill(new SKRect(0, 0, Size.X, Size.Y), Radius, Color);
    }
}
