/*
 * Draws a banner from back to front: strings, shadow, a copy of the cloth 6 units lower as the
 * dark edge, then the face, which hides the left ends of the strings.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A wavy cloth banner that a plane pulls. It has two strings at its right end and a V-shaped cut at its left end.</summary>
public sealed record BannerShape(Tone Tone) : FittedShape(600, 70)
{
    const float Wave = 5, Strings = 44;

    public override Edges Overhang => new(16, 12, Strings + 10, 24);

    public override void Draw(SKCanvas canvas)
    {
        using (var line = Brush.Pen(Palette.Cocoa.Fade(.7f), 3))
        {
            canvas.DrawLine(Size.X - 4, 10, Size.X + Strings, Size.Y / 2, line);
            canvas.DrawLine(Size.X - 4, Size.Y - 12, Size.X + Strings, Size.Y / 2, line);
        }
        using var cloth = Cloth(0);
        canvas.Shadow(cloth, 7, 6, .3f);
        using (var below = Cloth(6))
            canvas.Fill(below, Tone.Lip);
        canvas.Fill(cloth, Tone.Face);
        canvas.Save();
        // The clip gives the darker strip at the right end the wavy outline of the cloth.
        canvas.ClipPath(cloth, SKClipOperation.Intersect, antialias: true);
        canvas.Fill(SKRect.Create(Size.X - 14, -10, 14, Size.Y + 20), 0, Tone.Lip.Fade(.55f));
        canvas.Restore();
    }

    SKPath Cloth(float down)
    {
        using var path = new SKPathBuilder();
        float height = Size.Y - 6;
        path.MoveTo(0, down + Curve(0));
        for (float x = 0; x <= Size.X; x += 8)
            path.LineTo(x, down + Curve(x));
        for (float x = Size.X; x >= 0; x -= 8)
            path.LineTo(x, down + height + Curve(x) - Wave);
        // The loop stops at the remainder of Size.X / 8, so this point brings the lower edge to x
        // = 0.
        path.LineTo(0, down + height + Curve(0) - Wave);
        path.LineTo(22, down + height / 2 + Curve(22));
        path.Close();
        return path.Detach();
    }

    /// <summary>
    /// Ranges from 0 to 2 * Wave, so from 0 to 10. The lower edge subtracts Wave to swing evenly
    /// around its height.
    /// </summary>
    float Curve(float x) => Wave * (1 + MathF.Sin(x / 90));
}
