using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A cloth backpack seen from the front, or one of its pockets. The pockets are drawn separately, so that items can stick out of them.</summary>
public sealed record BackpackShape(Tone Tone, BackpackShape.Layer Part) : FittedShape(1000, 760)
{
    public enum Layer { Bag, Pocket }

    // A bag needs space for its handle above, for the straps at both sides and for its shadow. A pocket only has a shadow.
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
        const float radius = 84, lip = 16, seam = 22;
        DrawHandle(canvas);
        DrawStraps(canvas);
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        var face = whole with { Bottom = whole.Bottom - lip };
        canvas.Shadow(whole, radius, 22, 22, .45f);
        canvas.Fill(whole, radius, Tone.Lip);
        canvas.Face(face, radius, Tone.Face, Tone.Light, 7);
        using var stitches = SKPathEffect.CreateDash([20, 13], 0);
        canvas.Line(face.Shrink(seam), radius - seam, Tone.Light.Fade(.75f), 5, stitches);
    }

    void DrawHandle(SKCanvas canvas)
    {
        const float bottom = 20, top = -96;
        float left = Size.X / 2 - 130, right = Size.X / 2 + 130;
        using var path = new SKPathBuilder();
        path.MoveTo(left, bottom);
        path.CubicTo(left, top, right, top, right, bottom);
        using var handle = path.Detach();
        using var edge = Brush.Pen(Palette.Sign.Lip, 34);
        canvas.DrawPath(handle, edge);
        using var leather = Brush.Pen(Palette.Sign.Face, 22);
        canvas.DrawPath(handle, leather);
    }

    /// <summary>Draws the shoulder straps. They are behind the bag, and only their outer halves are visible at its sides.</summary>
    void DrawStraps(SKCanvas canvas)
    {
        const float width = 60, visible = 34;
        foreach (float left in (float[])[-visible, Size.X + visible - width])
        {
            var strap = SKRect.Create(left, Size.Y * .22f, width, Size.Y * .6f);
            canvas.Fill(strap, 30, Palette.Sign.Lip);
            canvas.Fill(SKRect.Create(strap.Left + 6, strap.Top + 6, width - 12, strap.Height - 18), 24, Palette.Sign.Face);
        }
    }

    void DrawPocket(SKCanvas canvas)
    {
        const float radius = 40, topRadius = 14, lip = 8, hem = 24;
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        var face = whole with { Bottom = whole.Bottom - lip };
        canvas.Shadow(whole, radius, 8, 7, .4f);
        canvas.Fill(whole, radius, Tone.Lip);
        using var shape = new SKRoundRect();
        shape.SetRectRadii(face, [new(topRadius, topRadius), new(topRadius, topRadius), new(radius, radius), new(radius, radius)]);
        canvas.Save();
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, antialias: true);
        canvas.Fill(face, 0, Color.Lerp(Tone.Face, Tone.Light, .35f));
        // The hem along the upper edge is made of leather and throws a shadow on the cloth.
        canvas.Fill(face with { Bottom = face.Top + hem }, 0, Palette.Sign.Face);
        canvas.Fill(face with { Bottom = face.Top + 5 }, 0, Palette.Sign.Light);
        canvas.Blend(face with { Top = face.Top + hem, Bottom = face.Top + hem + 16 }, Palette.Shadow.Fade(.25f), Palette.Shadow.Fade(0));
        canvas.Restore();
        DrawSeam(canvas, face.Shrink(14) with { Top = face.Top + hem + 22 }, radius - 14);
    }

    /// <summary>Draws a dashed line along the sides and the lower edge of a rectangle.</summary>
    static void DrawSeam(SKCanvas canvas, SKRect rect, float radius)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(rect.Left, rect.Top);
        path.LineTo(rect.Left, rect.Bottom - radius);
        path.QuadTo(rect.Left, rect.Bottom, rect.Left + radius, rect.Bottom);
        path.LineTo(rect.Right - radius, rect.Bottom);
        path.QuadTo(rect.Right, rect.Bottom, rect.Right, rect.Bottom - radius);
        path.LineTo(rect.Right, rect.Top);
        using var seam = path.Detach();
        using var stitches = SKPathEffect.CreateDash([14, 10], 0);
        using var pen = Brush.Pen(Palette.White.Fade(.6f), 4);
        pen.PathEffect = stitches;
        canvas.DrawPath(seam, pen);
    }
}
