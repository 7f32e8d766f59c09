using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The round frame of a portrait, and the coloured disc behind the person.</summary>
/// <param name="Radius">The radius of the frame's outer edge.</param>
/// <param name="Back">The colour of the disc. It gets lighter towards the person's head.</param>
/// <param name="Ring">The colour of the frame.</param>
sealed record PortraitBackShape(float Radius, Color Back, Color Ring) : DrawnShape
{
    /// <summary>The radius of the disc, as a share of the frame's radius.</summary>
    public const float Inside = .89f;

    public override Vector2 Size => new(2 * Radius);

    /// <summary>The room for the shadow, which is lower than the frame.</summary>
    public override Edges Overhang => new(18, 12, 18, 26);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, Radius, 6, 7, .31f);
        float lip = Radius * .07f;
        // A darker shade of white would be grey, which doesn't fit the warm colours of the game.
        var lipColor = Ring == Palette.White ? Palette.Crust : Color.Lerp(Ring, Palette.Dim, .3f);
        canvas.Fill(SKRect.Create(0, lip, Size.X, Size.Y), Radius, lipColor);
        canvas.Fill(whole, Radius, Ring);

        var head = new SKPoint(Radius, Radius * .7f);
        float disc = Radius * Inside;
        using var light = SKShader.CreateRadialGradient(head, disc * 1.5f,
            [Color.Lerp(Back, Palette.White, .55f).ToSkia(), Back.ToSkia()], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = light, IsAntialias = true };
        canvas.DrawCircle(Radius, Radius, disc, paint);
    }
}

/// <summary>The area in which the person of a portrait is visible: inside the frame, and around its upper half for hats, hair and hands.</summary>
/// <param name="Radius">The radius of the frame's outer edge.</param>
sealed record PortraitWindowShape(float Radius) : DrawnShape
{
    /// <summary>The height of the area above the frame, as a share of the radius.</summary>
    const float Above = 1.4f;

    /// <summary>The size: as high as the frame, but wider, so that the brim of a hat stays visible.</summary>
    public override Vector2 Size => new(2.8f * Radius, 2 * Radius);
    public override Edges Overhang => new(0, Radius * Above, 0, 0);

    public override void Draw(SKCanvas canvas)
    {
        using var white = Brush.Paint(Color.White);
        canvas.DrawCircle(Size.X / 2, Radius, Radius * PortraitBackShape.Inside, white);
        using var surroundings = SurroundingsPath();
        canvas.DrawPath(surroundings, white);
    }

    /// <summary>Returns the part of the area that extends beyond the frame.</summary>
    /// <remarks>Its lower edge runs straight through the disc, and rises in a curve outside of it. With a straight edge, it would look cut off.</remarks>
    SKPath SurroundingsPath()
    {
        // The distance of the lower edge from the frame's centre, and half the width of the disc at this height.
        float below = Radius * .55f, disc = Radius * PortraitBackShape.Inside, half = MathF.Sqrt(disc * disc - below * below);
        float middle = Size.X / 2, top = -Radius * Above, bottom = Radius + below, sideBottom = Radius * 1.1f;
        // Clockwise from the top left corner.
        using var path = new SKPathBuilder();
        path.MoveTo(0, top);
        path.LineTo(Size.X, top);
        path.LineTo(Size.X, sideBottom);
        path.QuadTo(middle + Radius, bottom, middle + half, bottom);
        path.LineTo(middle - half, bottom);
        path.QuadTo(middle - Radius, bottom, 0, sideBottom);
        path.Close();
        return path.Detach();
    }
}
