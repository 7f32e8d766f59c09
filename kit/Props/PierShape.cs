/*
 * Paints a plank deck above a boarded front in flat layers, back to front, so the order of the
 * fills matters. Each later fill covers part of an earlier one, and what stays uncovered becomes a
 * seam, a rim or a shaded side. Heights below the deck are measured from Deck, and planks and
 * posts are placed from the middle of the width.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A wooden pier along the lower edge of the screen. Its planks are seen from above, and its front has posts.</summary>
/// <param name="Deck">The height of the part with the planks, in UI units.</param>
public sealed record PierShape(float Deck) : FittedShape(1920, 260)
{
    const float Plank = 96, Edge = 26, Post = 34, Board = 46;

    static readonly Color Light = Color.Hex(0xC78F58),
        LightToo = Color.Hex(0xBC844E),
        Seam = Color.Hex(0x8F5F36),
        Front = Color.Hex(0x9E6B3F),
        FrontSeam = Color.Hex(0x835431);

    public override Edges Overhang => new(0, 50, 0, 0);

    public override void Draw(SKCanvas canvas)
    {
        canvas.Shadow(new SKRect(-40, -6, Size.X + 40, Deck), 0, 0, 14, .45f);
        canvas.Fill(new SKRect(0, 0, Size.X, Deck), 0, Seam);
        canvas.Fill(new SKRect(0, Deck, Size.X, Size.Y), 0, Front);
        // Starts one board below the beam, and y is the lower end of each 4-unit seam.
        for (float y = Deck + Edge + Board; y < Size.Y; y += Board)
            canvas.Fill(new SKRect(0, y - 4, Size.X, y), 0, FrontSeam);
        float middle = Size.X / 2;
        // Plank tops are only 91.2 units apart, so the 10 planks that fill half the lower edge
        // would reach just 912 of 960 units at the top. The extra 3 close that wedge.
        int count = (int)MathF.Ceiling(middle / Plank) + 3;
        for (int i = -count; i < count; i++)
        {
            // The planks get slightly narrower with the distance from the viewer.
            using var path = new SKPathBuilder();
            path.MoveTo(middle + i * Plank * .95f, 0);
            path.LineTo(middle + (i + 1) * Plank * .95f - 3, 0);
            path.LineTo(middle + (i + 1) * Plank - 3, Deck);
            path.LineTo(middle + i * Plank, Deck);
            path.Close();
            using var plank = path.Detach();
            canvas.Fill(plank, (i & 1) == 0 ? Light : LightToo);
        }
        // The three fills overlap, leaving 5 units light, 13 plain and 8 dark.
        canvas.Fill(new SKRect(0, Deck, Size.X, Deck + Edge), 0, Palette.Wood.Lip);
        canvas.Fill(new SKRect(0, Deck, Size.X, Deck + Edge - 8), 0, Palette.Wood.Face);
        canvas.Fill(new SKRect(0, Deck, Size.X, Deck + 5), 0, Palette.Wood.Light);
        canvas.Fill(new SKRect(0, Deck + Edge, Size.X, Deck + Edge + 9), 0, Palette.Shadow.Fade(.25f));
        for (int i = -3; i <= 3; i++)
        {
            // Posts stand 320 units apart, the outermost centred on the side edges.
            float x = middle + i * Size.X / 6 - Post / 2;
            canvas.Fill(new SKRect(x, Deck + Edge, x + Post, Size.Y), 0, FrontSeam);
            canvas.Fill(new SKRect(x, Deck + Edge, x + Post - 7, Size.Y), 0, Light);
            canvas.Fill(new SKRect(x, Deck + Edge, x + Post - 7, Deck + Edge + 9), 0, Front);
        }
    }
}
