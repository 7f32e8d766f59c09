/*
 * Builds each symbol from filled and outlined polygons that stand on the foot point, where parts
 * drawn later cover earlier ones.
 */
using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Draws the trees and hills of a <see cref="RiverLand"/>.</summary>
static class MapSymbols
{
    /// <summary>Draws a fir with two tiers.</summary>
    public static void DrawTree(SKCanvas canvas, Vector2 foot, float size, LandColors colors)
    {
        DrawTier(foot.Y, size, colors.Tree);
        // Starts below the lower tier's tip, so the tiers overlap: for size 10, that tip is 15
        // above the foot, this base 8 and the treetop 19.25.
        DrawTier(foot.Y - size * .8f, size * .75f, colors.Treetop);

        void DrawTier(float y, float half, Color color) =>
            DrawPolygon(canvas, [new(foot.X - half, y), new(foot.X + half, y), new(foot.X, y - size * 1.5f)], color, colors.Outline);
    }

    /// <summary>Draws a pointed hill with snow on its top.</summary>
    public static void DrawHill(SKCanvas canvas, Vector2 foot, float size, LandColors colors)
    {
        SKPoint Point(float x, float y) => new(foot.X + size * x, foot.Y - size * y);
        var top = Point(.1f, 1.25f);
        DrawPolygon(canvas, [Point(-1, 0), Point(1, 0), top], colors.Hill, colors.Outline);
        // The first and fourth corners lie almost on the hill's slopes, so they must move if the
        // top or base does.
        DrawPolygon(canvas, [Point(-.24f, .87f), Point(0, .74f), Point(.2f, .84f), Point(.39f, .84f), top], colors.Snow, colors.Outline);
    }

    static void DrawPolygon(SKCanvas canvas, SKPoint[] corners, Color fill, Color outline)
    {
        using var path = Brush.Polygon(corners);
        canvas.Fill(path, fill);
        // Stroked after the fill, which would otherwise cover the line's inner half.
        using var line = Brush.Pen(outline, 3);
        canvas.DrawPath(path, line);
    }
}
