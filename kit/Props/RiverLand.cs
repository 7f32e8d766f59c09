using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The land on a map: a river with trees and hills beside it.</summary>
/// <param name="map">The map, which defines the course of the river.</param>
sealed class RiverLand(RiverMapShape map)
{
    /// <summary>The seed of all random details. It is always the same, so that they keep their places when the map is drawn again in other colours.</summary>
    const int Seed = 12;

    public void Draw(SKCanvas canvas, LandColors colors)
    {
        DrawMeadows(canvas, colors);
        DrawTreesAndHills(canvas, colors);
        DrawRiver(canvas, colors);
        DrawRipples(canvas, colors);
    }

    void DrawMeadows(SKCanvas canvas, LandColors colors)
    {
        const int darkPatches = 16;
        canvas.Fill(new SKRect(0, 0, map.Size.X, map.Size.Y), 0, colors.Grass);
        var chance = new Random(Seed);
        for (int i = 0; i < darkPatches; i++)
        {
            float x = chance.NextSingle() * map.Size.X, y = chance.NextSingle() * map.Size.Y, width = 130 + chance.NextSingle() * 160;
            canvas.Fill(SKRect.Create(x, y, width, 46), 23, colors.DarkGrass);
        }
    }

    /// <summary>Draws trees on both sides of the river, and some hills above it.</summary>
    void DrawTreesAndHills(SKCanvas canvas, LandColors colors)
    {
        const int count = 26;
        var chance = new Random(Seed);
        for (int i = 0; i < count; i++)
        {
            // At almost equal distances, from shortly before the start of the journey to shortly behind its end.
            float progress = -.05f + i * 1.1f / count + chance.NextSingle() * .02f;
            // 0 for the things next to the river, which are the smallest, and 1 for the farthest ones.
            float far = chance.NextSingle();
            float distance = 78 + far * 90;
            bool isAbove = i % 2 == 0;
            var foot = map.At(progress) + new Vector2(0, isAbove ? -distance - 20 : distance);
            bool isHill = i % 10 == 2; // These are all above the river.
            if (isHill)
                MapSymbols.DrawHill(canvas, foot, 56 + 26 * far, colors);
            else
                MapSymbols.DrawTree(canvas, foot, 17 + 9 * far, colors);
        }
    }

    void DrawRiver(SKCanvas canvas, LandColors colors)
    {
        using var course = Course();
        foreach (var (color, width) in colors.River)
        {
            using var pen = Brush.Pen(color, width);
            canvas.DrawPath(course, pen);
        }
    }

    /// <summary>Returns the line in the middle of the river. It continues beyond the start and the end of the journey.</summary>
    SKPath Course()
    {
        const int pieces = 80, piecesBeyond = 14;
        var points = new List<SKPoint>();
        for (int i = -piecesBeyond; i <= pieces + piecesBeyond; i++)
        {
            var point = map.At(i / (float)pieces);
            points.Add(new(point.X, point.Y));
        }
        using var path = new SKPathBuilder();
        path.AddPoly([.. points], close: false);
        return path.Detach();
    }

    /// <summary>Draws short lines along the river, by turns in its upper half, in its middle and in its lower half.</summary>
    void DrawRipples(SKCanvas canvas, LandColors colors)
    {
        const int count = 24;
        using var pen = Brush.Pen(colors.Ripple, 4);
        for (int i = 0; i < count; i++)
        {
            var lane = new Vector2(0, i % 3 * 9 - 9);
            float progress = i / (float)count;
            Vector2 from = map.At(progress + .01f) + lane, to = map.At(progress + .026f) + lane;
            canvas.DrawLine(from.X, from.Y, to.X, to.Y, pen);
        }
    }
}
