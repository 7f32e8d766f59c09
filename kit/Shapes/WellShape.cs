using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A recessed area with a darker upper edge, for example behind the picture of an item.</summary>
public sealed record WellShape(Color Color, Color Edge, float Radius = 20, float Depth = 4) : DrawnShape
{
    public static readonly WellShape Butter = new(Palette.Butter, Palette.Biscuit);

    public override Vector2 Size => new(2 * Radius + 4, 2 * Radius + 4 + Depth);
    public override Edges Border => new(Radius + 1, Radius + 1 + Depth, Radius + 1, Radius + 1);

    public override void Draw(SKCanvas canvas)
    {
        canvas.Fill(new SKRect(0, 0, Size.X, Size.Y), Radius, Edge);
        canvas.Fill(new SKRect(0, Depth, Size.X, Size.Y), Radius, Color);
    }
}
