using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Draws the bow of a <see cref="BandShape"/>: a loop and a loose end on each side, and a knot in the middle.</summary>
/// <param name="canvas">The canvas. The centre of the bow is at its point (0, 0).</param>
/// <param name="tone">The colours of the band.</param>
/// <param name="bandHeight">The height of the band, which the knot almost fills. The whole bow has a matching size.</param>
sealed class BowPainter(SKCanvas canvas, Tone tone, float bandHeight)
{
    public void Draw()
    {
        DrawSide(isLeft: true);
        DrawSide(isLeft: false);
        DrawKnot();
    }

    /// <summary>Draws the loop and the loose end on the right side, or their mirror images on the left side.</summary>
    void DrawSide(bool isLeft)
    {
        // The outlines below are for a band with a height of 50 units.
        float scale = bandHeight / 50;
        canvas.Save();
        canvas.Scale(isLeft ? -scale : scale, scale);
        using var end = Brush.Polygon(
            new(6, 4), new(26, 40), new(62, 62), new(70, 112), new(44, 100), new(30, 118), new(26, 70), new(4, 40), new(-4, 12));
        FillGradient(end, tone.Face, tone.Lip);
        using var loop = CreateLoop();
        canvas.Shadow(loop, drop: 5, blur: 4, strength: .35f);
        FillGradient(loop, tone.Light, tone.Face);
        using var opening = CreateOpening();
        canvas.Fill(opening, tone.Lip);
        canvas.Restore();
    }

    static SKPath CreateLoop()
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
    static SKPath CreateOpening()
    {
        using var path = new SKPathBuilder();
        path.MoveTo(22, -6);
        path.CubicTo(44, -30, 72, -40, 84, -28);
        path.CubicTo(94, -14, 88, 8, 74, 12);
        path.CubicTo(56, 14, 38, 6, 22, -6);
        path.Close();
        return path.Detach();
    }

    void FillGradient(SKPath path, Color top, Color bottom)
    {
        var bounds = path.Bounds;
        SKColor[] colors = [top.ToSkia(), bottom.ToSkia()];
        using var shade = SKShader.CreateLinearGradient(new(0, bounds.Top), new(0, bounds.Bottom), colors, null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shade, IsAntialias = true };
        canvas.DrawPath(path, paint);
    }

    void DrawKnot()
    {
        float half = bandHeight * .46f, radius = half * .6f;
        var knot = new SKRect(-half, -half, half, half);
        canvas.Shadow(knot, radius, drop: 4, blur: 4, strength: .35f);
        canvas.Block(knot, radius, tone, lip: 5, edge: 4);
    }
}
