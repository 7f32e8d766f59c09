using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A cloth backpack seen from the front, or one of its pockets. The pockets are drawn separately, so that items can stick out of them.</summary>
public sealed record BackpackShape(Tone Tone, BackpackShape.Layer Part) : FittedShape(1000, 760)
{
    public enum Layer { Bag, Pocket }

    const float Radius = 84, PocketRadius = 40;

    public override Edges Overhang => Part == Layer.Bag ? new(70, 96, 70, 60) : new(10, 8, 10, 22);

    public override void Draw(SKCanvas canvas)
    {
        if (Part == Layer.Bag)
            DrawBag(canvas);
        else
            DrawPocket(canvas);
    }

    void DrawBag(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        DrawHandle(canvas);
        // The shoulder straps are visible on both sides.
        foreach (float x in (float[])[-34, Size.X - 26])
        {
            canvas.Fill(SKRect.Create(x, Size.Y * .22f, 60, Size.Y * .6f), 30, Palette.Sign.Lip);
            canvas.Fill(SKRect.Create(x + 6, Size.Y * .22f + 6, 48, Size.Y * .6f - 18), 24, Palette.Sign.Face);
        }
        canvas.Shadow(whole, Radius, 22, 22, .45f);
        canvas.Fill(whole, Radius, Tone.Lip);
        canvas.Face(whole with { Bottom = whole.Bottom - 16 }, Radius, Tone.Face, Tone.Light, 7);
        using (var stitches = SKPathEffect.CreateDash([20, 13], 0))
            canvas.Line(whole.Shrink(22) with { Bottom = whole.Bottom - 38 }, Radius - 22, Tone.Light.Fade(.75f), 5, stitches);
    }

    void DrawHandle(SKCanvas canvas)
    {
        using var path = new SKPathBuilder();
        float middle = Size.X / 2;
        path.MoveTo(middle - 130, 20);
        path.CubicTo(middle - 130, -96, middle + 130, -96, middle + 130, 20);
        using var handle = path.Detach();
        foreach (var (color, width) in ((Color, float)[])[(Palette.Sign.Lip, 34), (Palette.Sign.Face, 22)])
        {
            using var pen = Brush.Pen(color, width);
            canvas.DrawPath(handle, pen);
        }
    }

    void DrawPocket(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, PocketRadius, 8, 7, .4f);
        canvas.Fill(whole, PocketRadius, Tone.Lip);
        var face = whole with { Bottom = whole.Bottom - 8 };
        using var shape = new SKRoundRect();
        shape.SetRectRadii(face, [new(14, 14), new(14, 14), new(PocketRadius, PocketRadius), new(PocketRadius, PocketRadius)]);
        canvas.Save();
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, antialias: true);
        canvas.Fill(face, 0, Color.Lerp(Tone.Face, Tone.Light, .35f));
        // A leather hem.
        canvas.Fill(face with { Bottom = face.Top + 24 }, 0, Palette.Sign.Face);
        canvas.Fill(face with { Bottom = face.Top + 5 }, 0, Palette.Sign.Light);
        canvas.Blend(face with { Top = face.Top + 24, Bottom = face.Top + 40 }, Palette.Shadow.Fade(.25f), Palette.Shadow.Fade(0));
        canvas.Restore();
        using var stitches = SKPathEffect.CreateDash([14, 10], 0);
        using var pen = Brush.Pen(Palette.White.Fade(.6f), 4);
        pen.PathEffect = stitches;
        using var line = new SKPathBuilder();
        line.MoveTo(14, 46);
        line.LineTo(14, face.Bottom - PocketRadius);
        line.QuadTo(14, face.Bottom - 14, PocketRadius, face.Bottom - 14);
        line.LineTo(Size.X - PocketRadius, face.Bottom - 14);
        line.QuadTo(Size.X - 14, face.Bottom - 14, Size.X - 14, face.Bottom - PocketRadius);
        line.LineTo(Size.X - 14, 46);
        using var seam = line.Detach();
        canvas.DrawPath(seam, pen);
    }
}
