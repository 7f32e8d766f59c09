using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The front of a pocket of a <see cref="BackpackShape"/>, with a leather hem. An item behind this shape seems to stick out of the pocket.</summary>
/// <param name="Tone">The colours of the cloth.</param>
public sealed record PocketShape(Tone Tone) : FittedShape(244, 172)
{
    const float Radius = 40, Hem = 24;

    // Space for the shadow.
    public override Edges Overhang => new(10, 8, 10, 22);

    public override void Draw(SKCanvas canvas)
    {
        const float lip = 8;
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        var face = whole with { Bottom = whole.Bottom - lip };
        canvas.Shadow(whole, Radius, drop: 8, blur: 7, strength: .4f);
        canvas.Fill(whole, Radius, Tone.Lip);
        DrawFace(canvas, face);
        DrawSeam(canvas, face);
    }

    /// <summary>Draws the cloth, and the hem along its upper edge.</summary>
    void DrawFace(SKCanvas canvas, SKRect face)
    {
        const float topRadius = 14, hemEdge = 5, hemShadow = 16;
        using var outline = new SKRoundRect();
        SKPoint topCorner = new(topRadius, topRadius), bottomCorner = new(Radius, Radius);
        outline.SetRectRadii(face, [topCorner, topCorner, bottomCorner, bottomCorner]);
        canvas.Save();
        canvas.ClipRoundRect(outline, SKClipOperation.Intersect, antialias: true);
        canvas.Fill(face, 0, Color.Lerp(Tone.Face, Tone.Light, .35f));

        var hem = face with { Bottom = face.Top + Hem };
        canvas.Fill(hem, 0, Palette.Sign.Face);
        canvas.Fill(hem with { Bottom = hem.Top + hemEdge }, 0, Palette.Sign.Light);
        var shadow = hem with { Top = hem.Bottom, Bottom = hem.Bottom + hemShadow };
        canvas.Blend(shadow, Palette.Shadow.Fade(.25f), Palette.Shadow.Fade(0));
        canvas.Restore();
    }

    /// <summary>Draws a dashed line along the sides and the lower edge of the cloth.</summary>
    static void DrawSeam(SKCanvas canvas, SKRect face)
    {
        const float inset = 14, radius = Radius - inset;
        float left = face.Left + inset, right = face.Right - inset, top = face.Top + Hem + 22, bottom = face.Bottom - inset;
        using var path = new SKPathBuilder();
        path.MoveTo(left, top);
        path.LineTo(left, bottom - radius);
        path.QuadTo(left, bottom, left + radius, bottom);
        path.LineTo(right - radius, bottom);
        path.QuadTo(right, bottom, right, bottom - radius);
        path.LineTo(right, top);
        using var seam = path.Detach();
        using var stitches = SKPathEffect.CreateDash([14, 10], 0);
        using var pen = Brush.Pen(Palette.White.Fade(.6f), 4);
        pen.PathEffect = stitches;
        canvas.DrawPath(seam, pen);
    }
}
