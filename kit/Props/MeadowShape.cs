using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A meadow like those in the world: squares in two shades of green, each standing on a corner.</summary>
public sealed record MeadowShape() : FittedShape(1920, 1080)
{
    const float Width = 160, Height = 92;

    static readonly Color Light = Color.Hex(0x9BD653), Dark = Color.Hex(0x8ECB49), Far = Color.Hex(0x5C9B33);

    public override void Draw(SKCanvas canvas)
    {
        canvas.Fill(new SKRect(0, 0, Size.X, Size.Y), 0, Dark);
        for (int row = 0; row * Height < Size.Y + Height; row++)
            for (int column = 0; column * Width < Size.X + Width; column++)
            {
                using var path = new SKPathBuilder();
                float x = column * Width, y = row * Height;
                path.AddPoly([new(x, y - Height / 2), new(x + Width / 2, y), new(x, y + Height / 2), new(x - Width / 2, y)], close: true);
                using var square = path.Detach();
                canvas.Fill(square, Light);
            }
        // The upper edge is darker, because it is farther away.
        using var shade = new SKPaint
        {
            Shader = SKShader.CreateLinearGradient(new(0, 0), new(0, 220), [Far.Fade(.6f).ToSkia(), Far.Fade(0).ToSkia()], SKShaderTileMode.Clamp)
        };
        canvas.DrawRect(new SKRect(0, 0, Size.X, 220), shade);
    }
}
