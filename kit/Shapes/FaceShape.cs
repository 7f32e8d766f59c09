using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The face of a button. It moves down when the button is pressed.</summary>
sealed record FaceShape(Color Color, Color Light, float Radius, float Edge = 4) : DrawnShape
{
    public override Vector2 Size => new(2 * Radius + 4);
    public override Edges Border => Radius + 1;

    public override void Draw(SKCanvas canvas) => canvas.Face(new SKRect(0, 0, Size.X, Size.Y), Radius, Color, Light, Edge);
}
