/*
 * Paints a garden bed in layers from the outside in, each leaving a rim of the one before visible.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A garden bed that fills one cell of a board: earth in a wooden frame.</summary>
public sealed record BedShape(float Cell) : DrawnShape
{
    static readonly Color Earth = Color.Hex(0x6E452A), Furrow = Color.Hex(0x8A5A38);

    public override Vector2 Size => new(Cell);
    public override Edges Overhang => new(10, 8, 10, 16);

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(3, 3, Cell - 3, Cell - 3);
        canvas.Shadow(whole, 18, 5, 4, .35f);
        canvas.Fill(whole, 18, Palette.Wood.Lip);
        var face = whole with { Bottom = whole.Bottom - 8 };
        canvas.Face(face, 18, Palette.Wood.Face, Palette.Wood.Light, 4);
        var earth = face.Shrink(11);
        canvas.Fill(earth, 10, Palette.Shadow.Fade(.8f));
        // The 5 units left free at the top stay dark, like a shadow that the frame casts on the
        // earth.
        canvas.Fill(earth with { Top = earth.Top + 5 }, 10, Earth);
        // The furrows don't grow with Cell. The last ends 69 units below the top of the earth,
        // which is Cell - 36 high.
        for (int i = 0; i < 3; i++)
            canvas.Fill(new SKRect(earth.Left + 7, earth.Top + 16 + i * 22, earth.Right - 7, earth.Top + 25 + i * 22), 4.5f, Furrow);
    }
}
