using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A satin band with a bow in the middle. It hangs in front of something that is about to be opened.</summary>
public sealed record BandShape(Tone Tone, float Height = 50) : FittedShape(400, Height)
{
    public override Edges Overhang => new(4, Height * 1.5f, 4, Height * 2.4f);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, 0, 7, 6, .4f);
        DrawCloth(canvas, whole);
        canvas.Translate(Size.X / 2, Size.Y / 2);
        foreach (int side in (int[])[-1, 1])
        {
            canvas.Save();
            canvas.Scale(side * Height / 50, Height / 50);
            using (var tail = Brush.Polygon(
                new(6, 4), new(26, 40), new(62, 62), new(70, 112), new(44, 100), new(30, 118), new(26, 70), new(4, 40), new(-4, 12)))
                Fold(canvas, tail, Tone.Face, Tone.Lip);
            using (var loop = Loop())
            {
                canvas.Shadow(loop, 5, 4, .35f);
                Fold(canvas, loop, Tone.Light, Tone.Face);
            }
            using (var hollow = Hollow())
                canvas.Fill(hollow, Tone.Lip);
            canvas.Restore();
        }
        float knot = Height * .46f;
        canvas.Shadow(new SKRect(-knot, -knot, knot, knot), knot * .6f, 4, 4, .35f);
        canvas.Fill(new SKRect(-knot, -knot, knot, knot), knot * .6f, Tone.Lip);
        canvas.Face(new SKRect(-knot, -knot, knot, knot - 5), knot * .6f, Tone.Face, Tone.Light, 4);
    }

    void DrawCloth(SKCanvas canvas, SKRect rect)
    {
        canvas.Fill(rect, 0, Tone.Lip);
        canvas.Fill(rect with { Bottom = rect.Bottom - 6 }, 0, Tone.Face);
        canvas.Fill(rect with { Bottom = rect.Top + 5 }, 0, Tone.Light);
        canvas.Fill(rect with { Top = rect.Top + rect.Height * .3f, Bottom = rect.Top + rect.Height * .42f }, 0, Tone.Light.Fade(.45f));
    }

    static void Fold(SKCanvas canvas, SKPath path, Color from, Color to)
    {
        var bounds = path.Bounds;
        using var shine = SKShader.CreateLinearGradient(new(0, bounds.Top), new(0, bounds.Bottom), [from.ToSkia(), to.ToSkia()], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shine, IsAntialias = true };
        canvas.DrawPath(path, paint);
    }

    static SKPath Loop()
    {
        using var path = new SKPathBuilder();
        path.MoveTo(0, 0);
        path.CubicTo(20, -48, 78, -76, 104, -48);
        path.CubicTo(122, -26, 116, 20, 92, 30);
        path.CubicTo(64, 40, 24, 22, 0, 0);
        path.Close();
        return path.Detach();
    }

    static SKPath Hollow()
    {
        using var path = new SKPathBuilder();
        path.MoveTo(22, -6);
        path.CubicTo(44, -30, 72, -40, 84, -28);
        path.CubicTo(94, -14, 88, 8, 74, 12);
        path.CubicTo(56, 14, 38, 6, 22, -6);
        path.Close();
        return path.Detach();
    }
}
