using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The round frame of a portrait and the light behind the person.</summary>
sealed record PortraitBackShape(float Radius, Color Back, Color Ring) : DrawnShape
{
    public const float Inside = .89f;

    public override Vector2 Size => new(2 * Radius);
    public override Edges Overhang => new(18, 12, 18, 26);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, Radius, 6, 7, .31f);
        canvas.Fill(SKRect.Create(0, Radius * .07f, Size.X, Size.Y), Radius, Ring == Palette.White ? Palette.Crust : Color.Lerp(Ring, Palette.Dim, .3f));
        canvas.Fill(whole, Radius, Ring);
        using var light = SKShader.CreateRadialGradient(new(Radius, Radius * .7f), Radius * Inside * 1.5f, [Color.Lerp(Back, Palette.White, .55f).ToSkia(), Back.ToSkia()], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light, IsAntialias = true };
        canvas.DrawCircle(Radius, Radius, Radius * Inside, paint);
    }
}

/// <summary>What is seen of the person: inside the frame, and above it for hats and hands.</summary>
sealed record PortraitWindowShape(float Radius) : DrawnShape
{
    const float Above = 1.4f;

    /// <summary>Wide enough for the brim of a hat.</summary>
    public override Vector2 Size => new(2.8f * Radius, 2 * Radius);
    public override Edges Overhang => new(0, Radius * Above, 0, 0);

    public override void Draw(SKCanvas canvas)
    {
        using var white = Brush.Paint(Color.White);
        canvas.DrawCircle(Size.X / 2, Radius, Radius * PortraitBackShape.Inside, white);
        canvas.DrawRect(new SKRect(0, -Radius * Above, Size.X, Radius), white);
    }
}
