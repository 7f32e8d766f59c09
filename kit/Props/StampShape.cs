/*
 * Cuts circles out of a rectangle and uses the resulting path for both shadow and paper, so that
 * both are perforated, then fills the coloured field inside.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A postage stamp: white paper with a perforated edge, and a coloured rectangle in it.</summary>
public sealed record StampShape(Color Field) : FittedShape(180, 210)
{
    const float Step = 20, Hole = 6, Rim = 16;

    public override Edges Overhang => new(8, 6, 8, 16);

    public override void Draw(SKCanvas canvas)
    {
        using var paper = Paper();
        canvas.Shadow(paper, 5, 4, .35f);
        canvas.Fill(paper, Palette.White);
        canvas.Fill(new SKRect(Rim, Rim, Size.X - Rim, Size.Y - Rim), 6, Field);
    }

    SKPath Paper()
    {
        using var holes = new SKPathBuilder();
        // Rounding down keeps the holes at least Step apart: 180 gives 9 gaps of 20, and 210 gives
        // 10 of 21.
        int across = (int)(Size.X / Step), down = (int)(Size.Y / Step);
        for (int i = 0; i <= across; i++)
            foreach (float y in (float[])[0, Size.Y])
                holes.AddCircle(Size.X * i / across, y, Hole);
        // Skips both ends, as the loop above already placed the corner holes.
        for (int i = 1; i < down; i++)
            foreach (float x in (float[])[0, Size.X])
                holes.AddCircle(x, Size.Y * i / down, Hole);
        using var all = new SKPathBuilder();
        all.AddRect(new SKRect(0, 0, Size.X, Size.Y));
        var paper = all.Detach();
        using var torn = holes.Detach();
        // Op returns null if it fails, and the plain rectangle then serves as paper. The caller
        // must dispose either result.
        if (paper.Op(torn, SKPathOp.Difference) is not { } rest)
            return paper;
        paper.Dispose();
        return rest;
    }
}
