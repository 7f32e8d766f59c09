using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Draws the trees and hills of a <see cref="RiverMapShape"/>, in colour where the land is known, otherwise as a sketch.</summary>
static class MapSymbols
{
    /// <summary>Draws a fir with two tiers.</summary>
    public static void DrawTree(SKCanvas canvas, Vector2 foot, float size, bool isKnown)
    {
        DrawTier(foot.Y, size, Color.Hex(0x4F9B4E));
        DrawTier(foot.Y - size * .8f, size * .75f, Color.Hex(0x6DB541));

        void DrawTier(float y, float half, Color color) =>
            DrawPolygon(canvas, [new(foot.X - half, y), new(foot.X + half, y), new(foot.X, y - size * 1.5f)], isKnown ? color : null);
    }

    /// <summary>Draws a pointed hill with snow on its top.</summary>
    public static void DrawHill(SKCanvas canvas, Vector2 foot, float size, bool isKnown)
    {
        SKPoint Point(float x, float y) => new(foot.X + size * x, foot.Y - size * y);
        var top = Point(.1f, 1.25f);
        DrawPolygon(canvas, [Point(-1, 0), Point(1, 0), top], isKnown ? Color.Hex(0xC0B29C) : null);
        DrawPolygon(canvas, [Point(-.24f, .87f), Point(0, .74f), Point(.2f, .84f), Point(.39f, .84f), top], isKnown ? Palette.White : null);
    }

    /// <summary>Draws a polygon with an outline.</summary>
    /// <param name="canvas">The canvas.</param>
    /// <param name="corners">The corners of the polygon.</param>
    /// <param name="fill">The colour, or null in the part of the map that isn't coloured yet.</param>
    static void DrawPolygon(SKCanvas canvas, SKPoint[] corners, Color? fill)
    {
        using var path = Brush.Polygon(corners);
        canvas.Fill(path, fill ?? RiverMapShape.Paper);
        using var line = Brush.Pen(RiverMapShape.Ink.Fade(fill == null ? .6f : .35f), 3);
        canvas.DrawPath(path, line);
    }
}
