using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A cloth backpack seen from the front, with a leather handle and leather straps. <see cref="PocketShape"/> draws its pockets.</summary>
/// <param name="Tone">The colours of the cloth.</param>
public sealed record BackpackShape(Tone Tone) : FittedShape(1000, 760)
{
    const float HandleHeight = 96;

    // Space for the handle above the bag, and for the shadow at the other sides.
    public override Edges Overhang => new(70, HandleHeight, 70, 60);

    public override void Draw(SKCanvas canvas)
    {
        // The bag covers the ends of the handle and the inner halves of the straps.
        DrawHandle(canvas);
        DrawStraps(canvas);
        DrawBag(canvas);
    }

    void DrawHandle(SKCanvas canvas)
    {
        const float halfWidth = 130, end = 20;
        float left = Size.X / 2 - halfWidth, right = Size.X / 2 + halfWidth;
        using var path = new SKPathBuilder();
        path.MoveTo(left, end);
        path.CubicTo(left, -HandleHeight, right, -HandleHeight, right, end);
        using var handle = path.Detach();
        using var edge = Brush.Pen(Palette.Sign.Lip, 34);
        canvas.DrawPath(handle, edge);
        using var leather = Brush.Pen(Palette.Sign.Face, 22);
        canvas.DrawPath(handle, leather);
    }

    void DrawStraps(SKCanvas canvas)
    {
        const float width = 60, visible = 34;
        DrawStrap(canvas, -visible, width);
        DrawStrap(canvas, Size.X + visible - width, width);
    }

    void DrawStrap(SKCanvas canvas, float left, float width)
    {
        const float edge = 6, lip = 6;
        var whole = SKRect.Create(left, Size.Y * .22f, width, Size.Y * .6f);
        var leather = whole.Shrink(edge);
        canvas.Fill(whole, 30, Palette.Sign.Lip);
        canvas.Fill(leather with { Bottom = leather.Bottom - lip }, 24, Palette.Sign.Face);
    }

    void DrawBag(SKCanvas canvas)
    {
        const float radius = 84, lip = 16, seamInset = 22;
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, radius, drop: 22, blur: 22, strength: .45f);
        canvas.Block(whole, radius, Tone, lip, edge: 7);

        var seam = (whole with { Bottom = whole.Bottom - lip }).Shrink(seamInset);
        using var stitches = SKPathEffect.CreateDash([20, 13], 0);
        canvas.Line(seam, radius - seamInset, Tone.Light.Fade(.75f), 5, stitches);
    }
}
