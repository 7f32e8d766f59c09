using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A satin band with a bow in the middle. It hangs in front of something that is about to be opened.</summary>
/// <param name="Height">The height of the band in UI units. The bow has a matching size.</param>
public sealed record BandShape(Tone Tone, float Height = 50) : FittedShape(400, Height)
{
    // The bow is much higher than the band.
    public override Edges Overhang => new(4, Height * 1.5f, 4, Height * 2.4f);

    public override void Draw(SKCanvas canvas)
    {
        DrawCloth(canvas, new(0, 0, Size.X, Size.Y));
        canvas.Save();
        canvas.Translate(Size.X / 2, Size.Y / 2);
        DrawHalfBow(canvas, isMirrored: true);
        DrawHalfBow(canvas, isMirrored: false);
        DrawKnot(canvas);
        canvas.Restore();
    }

    void DrawCloth(SKCanvas canvas, SKRect rect)
    {
        canvas.Shadow(rect, 0, 7, 6, .4f);
        canvas.Fill(rect, 0, Tone.Lip);
        canvas.Fill(rect with { Bottom = rect.Bottom - 6 }, 0, Tone.Face);
        canvas.Fill(rect with { Bottom = rect.Top + 5 }, 0, Tone.Light);
        var shine = rect with { Top = rect.Top + rect.Height * .3f, Bottom = rect.Top + rect.Height * .42f };
        canvas.Fill(shine, 0, Tone.Light.Fade(.45f));
    }

    /// <summary>Draws the right half of the bow, or its mirror image as the left half. The bow's knot is at (0, 0).</summary>
    void DrawHalfBow(SKCanvas canvas, bool isMirrored)
    {
        // The paths below are drawn for a band with a height of 50 units.
        float scale = Height / 50;
        canvas.Save();
        canvas.Scale(isMirrored ? -scale : scale, scale);
        using var tail = Brush.Polygon(
            new(6, 4), new(26, 40), new(62, 62), new(70, 112), new(44, 100), new(30, 118), new(26, 70), new(4, 40), new(-4, 12));
        FillGradient(canvas, tail, Tone.Face, Tone.Lip);
        using var loop = LoopPath();
        canvas.Shadow(loop, 5, 4, .35f);
        FillGradient(canvas, loop, Tone.Light, Tone.Face);
        using var opening = OpeningPath();
        canvas.Fill(opening, Tone.Lip);
        canvas.Restore();
    }

    static SKPath LoopPath()
    {
        using var path = new SKPathBuilder();
        path.MoveTo(0, 0);
        path.CubicTo(20, -48, 78, -76, 104, -48);
        path.CubicTo(122, -26, 116, 20, 92, 30);
        path.CubicTo(64, 40, 24, 22, 0, 0);
        path.Close();
        return path.Detach();
    }

    /// <summary>Returns the outline of the dark opening inside the loop.</summary>
    static SKPath OpeningPath()
    {
        using var path = new SKPathBuilder();
        path.MoveTo(22, -6);
        path.CubicTo(44, -30, 72, -40, 84, -28);
        path.CubicTo(94, -14, 88, 8, 74, 12);
        path.CubicTo(56, 14, 38, 6, 22, -6);
        path.Close();
        return path.Detach();
    }

    static void FillGradient(SKCanvas canvas, SKPath path, Color top, Color bottom)
    {
        var bounds = path.Bounds;
        SKColor[] colors = [top.ToSkia(), bottom.ToSkia()];
        using var shade = SKShader.CreateLinearGradient(new(0, bounds.Top), new(0, bounds.Bottom), colors, null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shade, IsAntialias = true };
        canvas.DrawPath(path, paint);
    }

    void DrawKnot(SKCanvas canvas)
    {
        float half = Height * .46f, radius = half * .6f;
        var knot = new SKRect(-half, -half, half, half);
        canvas.Shadow(knot, radius, 4, 4, .35f);
        canvas.Fill(knot, radius, Tone.Lip);
        canvas.Face(knot with { Bottom = half - 5 }, radius, Tone.Face, Tone.Light, 4);
    }
}
