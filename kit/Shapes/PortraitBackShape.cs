using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The round frame of a portrait, and the coloured disc behind the person.</summary>
/// <param name="Radius">The radius of the frame's outer edge.</param>
/// <param name="Back">The colour of the disc. It gets lighter towards the person's head.</param>
/// <param name="Ring">The colour of the frame.</param>
sealed record PortraitBackShape(float Radius, Color Back, Color Ring) : DrawnShape
{
    /// <summary>The radius of the disc, as a share of the frame's radius.</summary>
    public const float DiscShare = .89f;

    public override Vector2 Size => new(2 * Radius);

    // Space for the shadow, which lies lower than the frame.
    public override Edges Overhang => new(18, 12, 18, 26);

    public override void Draw(SKCanvas canvas)
    {
        DrawFrame(canvas);
        DrawDisc(canvas);
    }

    /// <summary>Draws the frame as a full circle, with its shadow and its darker lower edge.</summary>
    void DrawFrame(SKCanvas canvas)
    {
        // A darker shade of white would be grey, which doesn't fit the warm colours of the game.
        var lipColor = Ring == Palette.White ? Palette.Crust : Color.Lerp(Ring, Palette.Dim, .3f);
        float lip = .07f * Radius;
        canvas.Shadow(new SKRect(0, 0, Size.X, Size.Y), Radius, drop: 6, blur: 7, strength: .31f);
        canvas.Dot(Radius, Radius + lip, Radius, lipColor);
        canvas.Dot(Radius, Radius, Radius, Ring);
    }

    void DrawDisc(SKCanvas canvas)
    {
        var head = new SKPoint(Radius, .7f * Radius);
        float disc = DiscShare * Radius;
        SKColor[] colors = [Color.Lerp(Back, Palette.White, .55f).ToSkia(), Back.ToSkia()];
        using var light = SKShader.CreateRadialGradient(head, 1.5f * disc, colors, null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light, IsAntialias = true };
        canvas.DrawCircle(Radius, Radius, disc, paint);
    }
}
