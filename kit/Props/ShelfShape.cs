/*
 * Draws a cabinet from back to front: a wooden rear wall with vertical joints, a shadow below its
 * top, then each board with its own shadow. Wall and boards are filled with square corners over
 * the full width, and the clip set at the start rounds them at the frame.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A cabinet with shelves.</summary>
/// <param name="Boards">The positions of the shelves, in UI units from the top.</param>
public sealed record ShelfShape(float[] Boards) : FittedShape(600, 400)
{
    const float Radius = 26, Thick = 26, Lip = 10;

    public override void Draw(SKCanvas canvas)
    {
        using var frame = new SKRoundRect(new SKRect(0, 0, Size.X, Size.Y), Radius);
        canvas.ClipRoundRect(frame, SKClipOperation.Intersect, antialias: true);
        canvas.Fill(new SKRect(0, 0, Size.X, Size.Y), 0, Color.Hex(0xB98252));
        using (var joint = Brush.Pen(Palette.Sign.Face.Fade(.35f), 4))
            for (float x = 106; x < Size.X; x += 106)
                canvas.DrawLine(x, 0, x, Size.Y, joint);
        Shade(canvas, 0, 40, .35f);
        foreach (float board in Boards)
        {
            // The fills overlap, so their order matters: a board at 100 is filled down to 136, 126
            // and 106, which leaves bands of 6, 20 and 10.
            canvas.Fill(new SKRect(0, board, Size.X, board + Thick + Lip), 0, Palette.Wood.Lip);
            canvas.Fill(new SKRect(0, board, Size.X, board + Thick), 0, Palette.Wood.Face);
            canvas.Fill(new SKRect(0, board, Size.X, board + 6), 0, Palette.Wood.Light);
            Shade(canvas, board + Thick + Lip, 34, .35f);
        }
    }

    void Shade(SKCanvas canvas, float top, float height, float strength) =>
        canvas.Blend(new(0, top, Size.X, top + height), Palette.Shadow.Fade(strength), Palette.Shadow.Fade(0));
}
