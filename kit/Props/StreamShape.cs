/*
 * Draws a wooden channel, lays the water over its middle, and scatters pale ripples on the
 * surface. The fixed seed keeps the ripples in place from one drawing to the next.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A wooden channel with running water. Items can float in it from left to right.</summary>
public sealed record StreamShape() : FittedShape(900, 200)
{
    const float Frame = 16, Lip = 10, Radius = 26;

    public override Edges Overhang => new(14, 8, 14, 22);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, Radius, 5, 6, .27f);
        canvas.Fill(whole, Radius, Palette.Wood.Lip);
        canvas.Face(whole with { Bottom = whole.Bottom - Lip }, Radius, Palette.Wood.Face, Palette.Wood.Light, 5);
        // The water later covers the middle of these joints, so they stay visible only on the
        // frame.
        for (float x = 120; x < Size.X - 60; x += 190)
            canvas.Fill(new SKRect(x, 4, x + 3, Size.Y - Lip), 1, Palette.Wood.Lip.Fade(.6f));
        var water = new SKRect(Frame, Frame, Size.X - Frame, Size.Y - Frame - Lip);
        canvas.Fill(water, Radius - 10, Color.Hex(0x2F8FB5));
        // Starting 12 lower leaves a strip of the darker water visible along the upper edge.
        var surface = water with { Top = water.Top + 12 };
        canvas.Fill(surface, Radius - 12, Color.Hex(0x4FC4E4));
        canvas.Save();
        // Ripples of the last columns can reach past the right end of the water.
        canvas.ClipRect(surface);
        var chance = new Random(9);
        for (float x = surface.Left; x < surface.Right; x += 46)
            for (int row = 0; row < 3; row++)
            {
                // At height 200 a row is about 38.7 high. The factor .8 leaves some 7.7 free below
                // the lowest start, enough for a ripple 5 high.
                float y = surface.Top + 16 + (row + chance.NextSingle() * .8f) * (surface.Height - 30) / 3, length = 18 + chance.NextSingle() * 44;
                canvas.Fill(SKRect.Create(x + chance.NextSingle() * 30, y, length, 5), 2.5f, Palette.White.Fade(.2f + .4f * chance.NextSingle()));
            }
        canvas.Restore();
    }
}
