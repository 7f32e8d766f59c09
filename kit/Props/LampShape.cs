using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A street lamp. Its lantern is at the top, and its post reaches down to the pavement.</summary>
/// <param name="Trim">The colours of the roof, such as bronze, silver or gold.</param>
/// <param name="IsLit">Whether the lamp is on.</param>
public sealed record LampShape(Tone Trim, bool IsLit) : FittedShape(110, 400)
{
    const float GlassTop = 40, GlassBottom = 114;

    static readonly Tone Iron = new(Color.Hex(0x3E5A5E), Color.Hex(0x5F8285), Color.Hex(0x2A3F46), Color.Hex(0x1E2E35));

    // The glow needs most of this space.
    public override Edges Overhang => new(190, 170, 190, 20);

    public override void Draw(SKCanvas canvas)
    {
        if (IsLit)
            Glow(canvas, new(Size.X / 2, 76), radius: 230, strength: .95f);
        DrawPost(canvas);
        DrawGlass(canvas);
        DrawRoof(canvas);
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

    /// <summary>Draws the post with a ring below the lantern, and with a wider base on a foot.</summary>
    void DrawPost(SKCanvas canvas)
    {
        const float top = GlassBottom + 8;
        DrawIron(canvas, Centred(16, top, Size.Y - top));
        DrawIron(canvas, Centred(28, top + 24, 12));
        DrawIron(canvas, Centred(40, Size.Y - 60, 60));
        DrawIron(canvas, Centred(64, Size.Y - 18, 18));
    }

    /// <summary>Draws a piece of the post. Its left side reflects some light.</summary>
    static void DrawIron(SKCanvas canvas, SKRect piece)
    {
        canvas.Fill(piece, 4, Iron.Face);
        canvas.Fill(SKRect.Create(piece.Left + 3, piece.Top + 2, piece.Width * .22f, piece.Height - 4), 2, Iron.Light);
    }

    /// <summary>Draws the glass, which is narrower at the bottom, and the iron frame at its sides and below it.</summary>
    void DrawGlass(SKCanvas canvas)
    {
        // Half the width of the glass, at its top and at its bottom.
        const float halfTop = 42, halfBottom = halfTop * .66f;
        float middle = Size.X / 2;
        using var glass = Brush.Polygon(
            new(middle - halfTop, GlassTop), new(middle + halfTop, GlassTop), new(middle + halfBottom, GlassBottom), new(middle - halfBottom, GlassBottom));
        var (centre, rim) = IsLit ? (Color.Hex(0xFFFBDC), Color.Hex(0xFFC244)) : (Color.Hex(0x7B83BE), Color.Hex(0x4A5394));
        using var shade = SKShader.CreateRadialGradient(new(middle, 80), 78, [centre.ToSkia(), rim.ToSkia()], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shade, IsAntialias = true };
        canvas.DrawPath(glass, paint);

        foreach (int side in (int[])[-1, 1])
        {
            using var bar = Brush.Polygon(
                new(middle + side * halfTop, GlassTop - 2),
                new(middle + side * (halfTop - 8), GlassTop - 2),
                new(middle + side * (halfBottom - 7), GlassBottom + 2),
                new(middle + side * halfBottom, GlassBottom + 2));
            canvas.Fill(bar, Iron.Face);
        }
        canvas.Fill(Centred(72, GlassBottom - 4, 13), 5, Iron.Face);
    }

    void DrawRoof(SKCanvas canvas)
    {
        const float top = 10, bottom = GlassTop + 2, halfTop = 20, halfBottom = 56;
        float middle = Size.X / 2;
        using (var roof = Brush.Polygon(
            new(middle - halfBottom, bottom), new(middle - halfTop, top), new(middle + halfTop, top), new(middle + halfBottom, bottom)))
            canvas.Fill(roof, Trim.Face);
        using (var shadedSide = Brush.Polygon(
            new(middle + 10, top), new(middle + halfTop, top), new(middle + halfBottom, bottom), new(middle + 26, bottom)))
            canvas.Fill(shadedSide, Trim.Lip);
        var eaves = Centred(116, bottom - 5, 10);
        canvas.Fill(eaves, 5, Trim.Lip);
        var knob = Centred(18, top - 14, 18);
        canvas.Fill(knob, 9, Trim.Light);
    }

    /// <summary>Returns a rectangle around the lamp's vertical axis.</summary>
    SKRect Centred(float width, float top, float height) => SKRect.Create(Size.X / 2 - width / 2, top, width, height);
}
