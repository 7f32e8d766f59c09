/*
 * Draws a ribbon from back to front: on each side a notched end and the dark triangle of its fold,
 * then the shadowed front, which covers their inner parts.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A ribbon whose ends are folded back. Only its front fills the rectangle; the ends extend beyond it.</summary>
public sealed record RibbonShape(Tone Tone, float Height) : DrawnShape
{
    const float Lip = 6, Radius = 14;

    float Fold => Height * .5f;
    float End => Height * .62f;

    public override Vector2 Size => new(2 * Fold + 40, Height);
    /// <summary>
    /// Leaves only 8 by 2 units in the middle to stretch: at Height 50, the width is 90 and each
    /// side border 41.
    /// </summary>
    public override Edges Border => new(Fold + 16, Height / 2 - 1, Fold + 16, Height / 2 - 1);
    public override Edges Overhang => new(End + 4, 6, End + 4, Height * .24f + 16);

    public override void Draw(SKCanvas canvas)
    {
        foreach (int side in (int[])[-1, 1])
        {
            // The sign of side mirrors the x positions: at Height 50, the left end runs from
            // hidden 25 past front 0 to tip -31.
            float front = Size.X / 2 + side * Size.X / 2, hidden = front - side * Fold, tip = front + side * End;
            float top = Height * .24f, bottom = Height * 1.24f;
            using var end = Brush.Polygon(
                new(hidden, top),
                new(tip, top),
                new(tip - side * Height * .3f, (top + bottom) / 2),
                new(tip, bottom),
                new(hidden, bottom));
            canvas.Fill(end, Tone.Lip);
            using var fold = Brush.Polygon(new(front, Height - 2), new(hidden, bottom), new(hidden, Height - 2));
            canvas.Fill(fold, Tone.Ink);
        }
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, Radius, 5, 6, .27f);
        canvas.Fill(whole, Radius, Tone.Lip);
        canvas.Face(whole with { Bottom = whole.Bottom - Lip }, Radius, Tone.Face, Tone.Light, 5);
    }
}
