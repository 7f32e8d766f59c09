/*
 * Layers a shadow, an outline and a light strand, then adds slanted dark strokes clipped to the
 * rounded rope to suggest its twist.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A rope that hangs straight down.</summary>
public sealed record RopeShape() : FittedShape(14, 200)
{
    static readonly Color Light = Color.Hex(0xF3D9A6), Dark = Color.Hex(0xC4935A), Edge = Color.Hex(0x8A5A32);

    public override Edges Overhang => new(6, 2, 8, 6);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, Size.X / 2, 3, 3, .4f);
        // A negative shrink grows the shape, so 2 units of outline stay visible around the rope.
        canvas.Fill(whole.Shrink(-2), Size.X / 2 + 2, Edge);
        canvas.Save();
        using var shape = new SKRoundRect(whole, Size.X / 2);
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, antialias: true);
        canvas.Fill(whole, 0, Light);
        using var turn = Brush.Pen(Dark, Size.X * .32f);
        // Runs one width past both ends so that no stripe is missing there.
        for (float y = -Size.X; y < Size.Y + Size.X; y += Size.X)
            canvas.DrawLine(-2, y + Size.X * .8f, Size.X + 2, y, turn);
        canvas.Restore();
    }
}
