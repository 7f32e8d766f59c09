using SkiaSharp;

namespace Corvane.Kit;

/// <summary>An unrolled map with a river from left to right. The part that the player has already travelled is coloured. The rest is a sketch.</summary>
/// <param name="Progress">How far the player has travelled along the river, from 0 to 1.</param>
public sealed record RiverMapShape(float Progress) : FittedShape(1200, 460)
{
    const float Ends = 132, Roll = 30;

    static readonly Color Paper = Color.Hex(0xF8E6BE),
        PaperDark = Color.Hex(0xE6C78E),
        Ink = Color.Hex(0xA9794A),
        Grass = Color.Hex(0xB7D67E),
        GrassDark = Color.Hex(0x98C25F),
        River = Color.Hex(0x4FBFE0),
        Shore = Color.Hex(0x2F8FB5);

    public override Edges Overhang => new(40, 26, 40, 50);

    /// <summary>Returns the point of the river after a share of its length from 0 to 1, in UI units from the top left.</summary>
    public Vector2 At(float progress) =>
        new(Ends + progress * (Size.X - 2 * Ends), Size.Y * (.6f + .13f * MathF.Sin(progress * 9.2f + .6f) + .03f * MathF.Sin(progress * 21)));

    public override void Draw(SKCanvas canvas)
    {
        var whole = new SKRect(0, 0, Size.X, Size.Y);
        canvas.Shadow(whole, 14, 10, 12, .4f);
        canvas.Fill(new SKRect(Roll * .5f, 10, Size.X - Roll * .5f, Size.Y - 2), 8, PaperDark);
        var sheet = new SKRect(Roll * .5f, 8, Size.X - Roll * .5f, Size.Y - 10);
        canvas.Fill(sheet, 8, Paper);
        float border = At(Progress).X;
        using var known = Painted(sheet.Shrink(14), border);
        foreach (bool isKnown in (bool[])[false, true])
        {
            canvas.Save();
            canvas.ClipRect(sheet.Shrink(14));
            canvas.ClipPath(known, isKnown ? SKClipOperation.Intersect : SKClipOperation.Difference, antialias: true);
            if (isKnown)
                canvas.Fill(sheet, 0, Grass);
            DrawLand(canvas, isKnown);
            canvas.Restore();
        }
        canvas.Line(sheet.Shrink(14), 6, Ink.Fade(.55f), 4);
        for (int fold = 1; fold < 4; fold++)
        {
            float x = Size.X * fold / 4;
            canvas.Fill(new SKRect(x - 1.5f, sheet.Top, x + 1.5f, sheet.Bottom), 0, Ink.Fade(.16f));
            canvas.Fill(new SKRect(x + 1.5f, sheet.Top, x + 5, sheet.Bottom), 0, Palette.White.Fade(.28f));
        }
        foreach (float x in (float[])[0, Size.X - Roll])
        {
            canvas.Fill(new SKRect(x, -8, x + Roll, Size.Y + 6), Roll / 2, Palette.Wood.Lip);
            canvas.Fill(new SKRect(x + 3, -8, x + Roll - 7, Size.Y + 2), Roll / 2, Paper);
            canvas.Fill(new SKRect(x + 6, -2, x + 11, Size.Y - 6), 3, Palette.White.Fade(.75f));
        }
    }

    /// <summary>Returns the coloured part of the map, which ends at <paramref name="border"/>. Its right edge looks like broad brush strokes.</summary>
    static SKPath Painted(SKRect sheet, float border)
    {
        const int strokes = 11;
        using var path = new SKPathBuilder();
        path.MoveTo(sheet.Left, sheet.Top);
        float height = sheet.Height / strokes;
        for (int i = 0; i < strokes; i++)
        {
            float end = border + 26 * MathF.Sin(i * 2.3f) + 10 * MathF.Sin(i * 5.1f), y = sheet.Top + i * height;
            path.LineTo(end - 8, y);
            path.CubicTo(end + 16, y + height * .1f, end + 16, y + height * .9f, end - 8, y + height);
        }
        path.LineTo(sheet.Left, sheet.Bottom);
        path.Close();
        return path.Detach();
    }

    void DrawLand(SKCanvas canvas, bool isKnown)
    {
        // The grass has its own random numbers, so that trees and hills are at the same places in both parts of the map.
        Random chance = new(12), grass = new(12);
        for (int i = 0; isKnown && i < 16; i++)
            canvas.Fill(SKRect.Create(grass.NextSingle() * Size.X, grass.NextSingle() * Size.Y, 130 + grass.NextSingle() * 160, 46),
                23, GrassDark.Fade(.35f));
        for (int i = 0; i < 26; i++)
        {
            float progress = -.05f + i * 1.1f / 26 + chance.NextSingle() * .02f, side = i % 2 == 0 ? -1 : 1, far = chance.NextSingle();
            var at = At(progress) + new Vector2(0, side * (78 + far * 90) - (side < 0 ? 20 : 0));
            if (i % 5 == 2 && side < 0)
                Hill(canvas, at, 56 + 26 * far, isKnown);
            else
                Tree(canvas, at, 17 + 9 * far, isKnown);
        }
        using var path = new SKPathBuilder();
        for (int i = -14; i <= 94; i++)
        {
            var at = At(i / 80f);
            if (i == -14)
                path.MoveTo(at.X, at.Y);
            else
                path.LineTo(at.X, at.Y);
        }
        using var line = path.Detach();
        foreach (var (color, width) in isKnown
            ? ((Color, float)[])[(Color.Hex(0xF6E2AC), 62), (Shore.Fade(.55f), 48), (River, 42)]
            : [(Ink.Fade(.6f), 46), (Color.Hex(0xFBEFD2), 39)])
        {
            using var paint = Brush.Pen(color, width);
            canvas.DrawPath(line, paint);
        }
        using var ripple = Brush.Pen(isKnown ? Palette.White.Fade(.8f) : Ink.Fade(.4f), 4);
        for (int i = 0; i < 24; i++)
        {
            Vector2 from = At(i / 24f + .01f) + new Vector2(0, i % 3 * 9 - 9), to = At(i / 24f + .026f) + new Vector2(0, i % 3 * 9 - 9);
            canvas.DrawLine(from.X, from.Y, to.X, to.Y, ripple);
        }
    }

    static void Tree(SKCanvas canvas, Vector2 at, float size, bool isKnown)
    {
        for (int tier = 0; tier < 2; tier++)
        {
            float y = at.Y - tier * size * .8f, half = size * (1 - tier * .25f);
            Shape(canvas, [new(at.X - half, y), new(at.X + half, y), new(at.X, y - size * 1.5f)],
                isKnown ? tier == 0 ? Color.Hex(0x4F9B4E) : Color.Hex(0x6DB541) : null);
        }
    }

    static void Hill(SKCanvas canvas, Vector2 at, float size, bool isKnown)
    {
        Shape(canvas, [new(at.X - size, at.Y), new(at.X + size, at.Y), new(at.X + size * .1f, at.Y - size * 1.25f)], isKnown ? Color.Hex(0xC0B29C) : null);
        Shape(canvas, [new(at.X - size * .24f, at.Y - size * .87f), new(at.X, at.Y - size * .74f), new(at.X + size * .2f, at.Y - size * .84f),
            new(at.X + size * .39f, at.Y - size * .84f), new(at.X + size * .1f, at.Y - size * 1.25f)], isKnown ? Palette.White : null);
    }

    /// <summary>Draws a polygon with an outline.</summary>
    /// <param name="canvas">The canvas.</param>
    /// <param name="corners">The corners of the polygon.</param>
    /// <param name="fill">The colour, or null in the part of the map that isn't coloured yet.</param>
    static void Shape(SKCanvas canvas, SKPoint[] corners, Color? fill)
    {
        using var path = Brush.Polygon(corners);
        canvas.Fill(path, fill ?? Paper);
        using var line = Brush.Pen(Ink.Fade(fill == null ? .6f : .35f), 3);
        canvas.DrawPath(path, line);
    }
}
