using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A street lamp. Its lantern is at the top, and its post reaches down to the pavement.</summary>
/// <param name="Trim">The colours of the roof, such as bronze, silver or gold.</param>
/// <param name="IsLit">Whether the lamp is on.</param>
public sealed record LampShape(Tone Trim, bool IsLit) : FittedShape(110, 400)
{
    const float Glass = 84, Head = 128;

    static readonly Tone Iron = new(Color.Hex(0x3E5A5E), Color.Hex(0x5F8285), Color.Hex(0x2A3F46), Color.Hex(0x1E2E35));

    public override Edges Overhang => new(190, 170, 190, 20);

    public override void Draw(SKCanvas canvas)
    {
        float x = Size.X / 2;
        if (IsLit)
            Glow(canvas, new(x, 76), 230, .95f);
        Post(canvas, x - 8, Head - 6, 16, Size.Y - Head + 6);
        Post(canvas, x - 14, Head + 18, 28, 12);
        Post(canvas, x - 20, Size.Y - 60, 40, 60);
        Post(canvas, x - 32, Size.Y - 18, 64, 18);

        using (var glass = Brush.Polygon(new(x - Glass / 2, 40), new(x + Glass / 2, 40), new(x + Glass * .33f, Head - 14), new(x - Glass * .33f, Head - 14)))
        {
            using var shade = SKShader.CreateRadialGradient(new(x, 80), 78,
                (SKColor[])[Color.Hex(IsLit ? 0xFFFBDC : 0x7B83BE).ToSkia(), Color.Hex(IsLit ? 0xFFC244 : 0x4A5394).ToSkia()], null, SKShaderTileMode.Clamp);
            using var paint = new SKPaint { Shader = shade, IsAntialias = true };
            canvas.DrawPath(glass, paint);
        }
        foreach (int side in (int[])[-1, 1])
            using (var edge = Brush.Polygon(
                new(x + side * Glass / 2, 38),
                new(x + side * (Glass / 2 - 8), 38),
                new(x + side * (Glass * .33f - 7), Head - 12),
                new(x + side * Glass * .33f, Head - 12)))
                canvas.Fill(edge, Iron.Face);
        canvas.Fill(SKRect.Create(x - 36, Head - 18, 72, 13), 5, Iron.Face);
        using (var roof = Brush.Polygon(new(x - 56, 42), new(x - 20, 10), new(x + 20, 10), new(x + 56, 42)))
            canvas.Fill(roof, Trim.Face);
        using (var dark = Brush.Polygon(new(x + 10, 10), new(x + 20, 10), new(x + 56, 42), new(x + 26, 42)))
            canvas.Fill(dark, Trim.Lip);
        canvas.Fill(SKRect.Create(x - 58, 37, 116, 10), 5, Trim.Lip);
        canvas.Fill(SKRect.Create(x - 9, -4, 18, 18), 9, Trim.Light);
    }

    static void Post(SKCanvas canvas, float x, float y, float width, float height)
    {
        canvas.Fill(SKRect.Create(x, y, width, height), 4, Iron.Face);
        canvas.Fill(SKRect.Create(x + 3, y + 2, width * .22f, height - 4), 2, Iron.Light);
    }

    /// <summary>Draws the glow around a light.</summary>
    internal static void Glow(SKCanvas canvas, SKPoint middle, float radius, float strength)
    {
        var light = Color.Hex(0xFFD56B);
        using var shade = SKShader.CreateRadialGradient(middle, radius,
            [light.Fade(strength).ToSkia(), light.Fade(strength * .3f).ToSkia(), light.Fade(0).ToSkia()], [0, .45f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shade };
        canvas.DrawCircle(middle, radius, paint);
    }
}
