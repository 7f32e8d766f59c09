using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A street lamp. Its lantern is at the top, and its post reaches down to the pavement.</summary>
/// <param name="Trim">The colours of the roof, such as bronze, silver or gold.</param>
/// <param name="IsLit">Whether the lamp is on.</param>
public sealed record LampShape(Tone Trim, bool IsLit) : FittedShape(110, 400)
{
    /// <summary>The upper and the lower edge of the lantern's glass, and half its width at these edges.</summary>
    const float GlassTop = 40, GlassBottom = 114, GlassHalfTop = 42, GlassHalfBottom = .66f * GlassHalfTop;

    static readonly Tone Iron = Tone.Of(face: 0x3E5A5E, light: 0x5F8285, lip: 0x2A3F46);

    // The glow needs most of this space.
    public override Edges Overhang => new(190, 170, 190, 20);

    /// <summary>The x position of the lamp's vertical axis.</summary>
    float Middle => Size.X / 2;

    public override void Draw(SKCanvas canvas)
    {
        if (IsLit)
            canvas.DrawGlow(new(Middle, GlassTop + 36), radius: 230, strength: .95f);
        DrawPost(canvas);
        DrawGlass(canvas);
        DrawFrame(canvas);
        DrawRoof(canvas);
    }

    void DrawPost(SKCanvas canvas)
    {
        const float top = GlassBottom + 8;
        SKRect post = Centred(16, top, Size.Y),
            ring = Centred(28, top + 24, top + 36),
            plinth = Centred(40, Size.Y - 60, Size.Y),
            foot = Centred(64, Size.Y - 18, Size.Y);
        DrawIron(canvas, post);
        DrawIron(canvas, ring);
        DrawIron(canvas, plinth);
        DrawIron(canvas, foot);
    }

    /// <summary>Draws a piece of the post. Its left side reflects some light.</summary>
    static void DrawIron(SKCanvas canvas, SKRect piece)
    {
        canvas.Fill(piece, 4, Iron.Face);
        canvas.Fill(SKRect.Create(piece.Left + 3, piece.Top + 2, piece.Width * .22f, piece.Height - 4), 2, Iron.Light);
    }

    void DrawGlass(SKCanvas canvas)
    {
        using var glass = Trapezoid(GlassTop, GlassHalfTop, GlassBottom, GlassHalfBottom);
        var (centre, rim) = IsLit ? (Color.Hex(0xFFFBDC), Color.Hex(0xFFC244)) : (Color.Hex(0x7B83BE), Color.Hex(0x4A5394));
        using var shade = SKShader.CreateRadialGradient(new(Middle, GlassTop + 40), 78, [centre.ToSkia(), rim.ToSkia()], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shade, IsAntialias = true };
        canvas.DrawPath(glass, paint);
    }

    /// <summary>Draws the iron frame around the glass: a bar on each side, and a plate below.</summary>
    void DrawFrame(SKCanvas canvas)
    {
        DrawBar(canvas, side: -1);
        DrawBar(canvas, side: 1);
        var plate = Centred(72, GlassBottom - 4, GlassBottom + 9);
        canvas.Fill(plate, 5, Iron.Face);
    }

    /// <param name="side">-1 for the left edge of the glass, 1 for the right one.</param>
    void DrawBar(SKCanvas canvas, int side)
    {
        const float top = GlassTop - 2, bottom = GlassBottom + 2, widthAtTop = 8, widthAtBottom = 7;
        using var bar = Brush.Polygon(
            new(Middle + side * GlassHalfTop, top),
            new(Middle + side * (GlassHalfTop - widthAtTop), top),
            new(Middle + side * (GlassHalfBottom - widthAtBottom), bottom),
            new(Middle + side * GlassHalfBottom, bottom));
        canvas.Fill(bar, Iron.Face);
    }

    /// <summary>Draws the roof with its eaves and a knob. The right side of the roof lies in the shade.</summary>
    void DrawRoof(SKCanvas canvas)
    {
        const float top = 10, bottom = GlassTop + 2, halfTop = 20, halfBottom = 56;
        using var roof = Trapezoid(top, halfTop, bottom, halfBottom);
        canvas.Fill(roof, Trim.Face);
        // How far the left edge of the shaded side is from the axis.
        const float shadeTop = 10, shadeBottom = 26;
        using var shadedSide = Brush.Polygon(
            new(Middle + shadeTop, top), new(Middle + halfTop, top), new(Middle + halfBottom, bottom), new(Middle + shadeBottom, bottom));
        canvas.Fill(shadedSide, Trim.Lip);
        var eaves = Centred(2 * halfBottom + 4, bottom - 5, bottom + 5);
        canvas.Fill(eaves, 5, Trim.Lip);
        canvas.Dot(Middle, top - 5, 9, Trim.Light);
    }

    /// <summary>Returns a rectangle around the lamp's axis.</summary>
    SKRect Centred(float width, float top, float bottom) => new(Middle - width / 2, top, Middle + width / 2, bottom);

    /// <summary>Returns a trapezoid around the lamp's axis, with half its width at the top and at the bottom.</summary>
    SKPath Trapezoid(float top, float halfTop, float bottom, float halfBottom) => Brush.Polygon(
        new(Middle - halfTop, top), new(Middle + halfTop, top), new(Middle + halfBottom, bottom), new(Middle - halfBottom, bottom));
}
