/*
 * Covers its rectangle with the veil except at the holes, then traces their outline twice, as a
 * blurred glow and a sharp line. As a fitted shape it is redrawn for each size, so the holes keep
 * their positions.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A dark sheet with holes through which the world is seen, each with a bright edge.</summary>
/// <param name="Veil">Its colour.</param>
/// <param name="Holes">Corners, from the top left of the sheet.</param>
public sealed record SpotlightShape(Color Veil, IReadOnlyList<IReadOnlyList<Vector2>> Holes) : FittedShape(200, 200)
{
    const float Edge = 9, Corner = 16;

    public override void Draw(SKCanvas canvas)
    {
        using var holes = Outline();
        canvas.Save();
        canvas.ClipPath(holes, SKClipOperation.Difference, antialias: true);
        canvas.Fill(new SKRect(0, 0, Size.X, Size.Y), 0, Veil);
        // The clip must end here, or it would cut off the half of the glow and line that lies
        // inside the holes.
        canvas.Restore();

        using var glow = Brush.Pen(Tone.Honey.Light.Fade(.55f), Edge * 3);
        glow.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, Edge);
        canvas.DrawPath(holes, glow);
        using var line = Brush.Pen(Tone.Honey.Light, Edge);
        canvas.DrawPath(holes, line);
    }

    /// <summary>With round corners.</summary>
    SKPath Outline()
    {
        using var path = new SKPathBuilder();
        foreach (var hole in Holes)
        {
            for (int i = 0; i < hole.Count; i++)
            {
                Vector2 at = hole[i], before = hole[(i + hole.Count - 1) % hole.Count], after = hole[(i + 1) % hole.Count];
                // The curve starts and ends 16 units from the corner: at (100, 100) between (100,
                // 200) and (200, 100), it runs from (100, 116) to (116, 100). On sides shorter
                // than 32, neighbouring curves would overlap.
                Vector2 from = at + Vector2.Normalize(before - at) * Corner, to = at + Vector2.Normalize(after - at) * Corner;
                if (i == 0)
                    path.MoveTo(from.X, from.Y);
                else
                    path.LineTo(from.X, from.Y);
                path.QuadTo(at.X, at.Y, to.X, to.Y);
            }
            path.Close();
        }
        return path.Detach();
    }
}
