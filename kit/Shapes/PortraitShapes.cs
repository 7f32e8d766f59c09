using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The round frame of a portrait, and the coloured disc behind the person.</summary>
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
        using var light = SKShader.CreateRadialGradient(new(Radius, Radius * .7f), Radius * Inside * 1.5f,
            [Color.Lerp(Back, Palette.White, .55f).ToSkia(), Back.ToSkia()], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light, IsAntialias = true };
        canvas.DrawCircle(Radius, Radius, Radius * Inside, paint);
    }
}

/// <summary>The area in which the person of a portrait is visible: inside the frame, and around its upper half for hats, hair and hands.</summary>
sealed record PortraitWindowShape(float Radius) : DrawnShape
{
    const float Above = 1.4f;

    /// <summary>The size: as high as the frame, but wider, so that the brim of a hat stays visible.</summary>
    public override Vector2 Size => new(2.8f * Radius, 2 * Radius);
    public override Edges Overhang => new(0, Radius * Above, 0, 0);

    public override void Draw(SKCanvas canvas)
    {
        const float Opens = .55f, Wide = .1f;
        using var white = Brush.Paint(Color.White);
        float inside = Radius * PortraitBackShape.Inside, middle = Size.X / 2;
        canvas.DrawCircle(middle, Radius, inside, white);
        // Outside the frame, the lower edge of the visible area is curved. With a straight edge, the picture would look cut off.
        float opens = Radius * (1 + Opens), side = MathF.Sqrt(inside * inside - Radius * Radius * Opens * Opens);
        using var path = new SKPathBuilder();
        path.MoveTo(0, -Radius * Above);
        path.LineTo(Size.X, -Radius * Above);
        path.LineTo(Size.X, Radius * (1 + Wide));
        path.QuadTo(middle + Radius, opens, middle + side, opens);
        path.LineTo(middle - side, opens);
        path.QuadTo(middle - Radius, opens, 0, Radius * (1 + Wide));
        path.Close();
        using var around = path.Detach();
        canvas.DrawPath(around, white);
    }
}
