using SkiaSharp;

namespace Corvane.Kit;

/// <summary>An unrolled map with a river from left to right. The part that the player has already travelled is coloured. The rest is a sketch.</summary>
/// <param name="Progress">How far the player has travelled along the river, from 0 to 1.</param>
public sealed record RiverMapShape(float Progress) : FittedShape(1200, 460)
{
    /// <summary>The distance of the journey's start and end from the edges of the map.</summary>
    const float Ends = 132;

    /// <summary>The width of the rolled-up paper at the left and right edge.</summary>
    const float Roll = 30;

    internal static readonly Color Paper = Color.Hex(0xF8E6BE),
        Ink = Color.Hex(0xA9794A);

    static readonly Color PaperDark = Color.Hex(0xE6C78E),
        Grass = Color.Hex(0xB7D67E),
        GrassDark = Color.Hex(0x98C25F),
        River = Color.Hex(0x4FBFE0),
        Shore = Color.Hex(0x2F8FB5);

    public override Edges Overhang => new(40, 26, 40, 50);

    /// <summary>Returns the point of the river after a share of its length from 0 to 1, in UI units from the top left.</summary>
    /// <remarks>The river has large bends with small ones on them.</remarks>
    public Vector2 At(float progress) =>
        new(Ends + progress * (Size.X - 2 * Ends), Size.Y * (.6f + .13f * MathF.Sin(progress * 9.2f + .6f) + .03f * MathF.Sin(progress * 21)));

    public override void Draw(SKCanvas canvas)
    {
        var sheet = new SKRect(Roll / 2, 8, Size.X - Roll / 2, Size.Y - 10);
        var picture = sheet.Shrink(14);
        canvas.Shadow(new SKRect(0, 0, Size.X, Size.Y), 14, 10, 12, .4f);
        canvas.Fill(sheet with { Top = sheet.Top + 2, Bottom = sheet.Bottom + 8 }, 8, PaperDark);
        canvas.Fill(sheet, 8, Paper);
        using (var known = KnownPart(picture))
        {
            DrawLand(canvas, picture, known, isKnown: false);
            DrawLand(canvas, picture, known, isKnown: true);
        }
        canvas.Line(picture, 6, Ink.Fade(.55f), 4);
        DrawFolds(canvas, sheet);
        DrawRoll(canvas, 0);
        DrawRoll(canvas, Size.X - Roll);
    }

    /// <summary>Returns the coloured part of the picture. Its right edge looks like broad brush strokes.</summary>
    SKPath KnownPart(SKRect picture)
    {
        const int strokes = 11;
        float border = At(Progress).X, height = picture.Height / strokes;
        using var path = new SKPathBuilder();
        path.MoveTo(picture.Left, picture.Top);
        for (int i = 0; i < strokes; i++)
        {
            float end = border + 26 * MathF.Sin(i * 2.3f) + 10 * MathF.Sin(i * 5.1f), y = picture.Top + i * height;
            path.LineTo(end - 8, y);
            path.CubicTo(end + 16, y + height * .1f, end + 16, y + height * .9f, end - 8, y + height);
        }
        path.LineTo(picture.Left, picture.Bottom);
        path.Close();
        return path.Detach();
    }

    /// <summary>Draws the known part of the land in colour, or the rest of it as a sketch.</summary>
    void DrawLand(SKCanvas canvas, SKRect picture, SKPath known, bool isKnown)
    {
        canvas.Save();
        canvas.ClipRect(picture);
        canvas.ClipPath(known, isKnown ? SKClipOperation.Intersect : SKClipOperation.Difference, antialias: true);
        if (isKnown)
            DrawGrass(canvas);
        DrawTreesAndHills(canvas, isKnown);
        DrawRiver(canvas, isKnown);
        canvas.Restore();
    }

    /// <summary>Draws meadows with dark patches, which are the same each time.</summary>
    void DrawGrass(SKCanvas canvas)
    {
        canvas.Fill(new SKRect(0, 0, Size.X, Size.Y), 0, Grass);
        var chance = new Random(12);
        for (int i = 0; i < 16; i++)
        {
            float x = chance.NextSingle() * Size.X, y = chance.NextSingle() * Size.Y, width = 130 + chance.NextSingle() * 160;
            canvas.Fill(SKRect.Create(x, y, width, 46), 23, GrassDark.Fade(.35f));
        }
    }

    /// <summary>Draws trees on both sides of the river, and some hills above it.</summary>
    void DrawTreesAndHills(SKCanvas canvas, bool isKnown)
    {
        const int count = 26;
        // The same seed for both parts of the map, so that trees keep their places when they are coloured.
        var chance = new Random(12);
        for (int i = 0; i < count; i++)
        {
            bool isAbove = i % 2 == 0;
            float progress = -.05f + i * 1.1f / count + chance.NextSingle() * .02f;
            // How far the thing is from the river, from 0 to 1.
            float far = chance.NextSingle(), distance = 78 + far * 90;
            var foot = At(progress) + new Vector2(0, isAbove ? -distance - 20 : distance);
            if (isAbove && i % 5 == 2)
                MapSymbols.DrawHill(canvas, foot, 56 + 26 * far, isKnown);
            else
                MapSymbols.DrawTree(canvas, foot, 17 + 9 * far, isKnown);
        }
    }

    void DrawRiver(SKCanvas canvas, bool isKnown)
    {
        using var river = RiverPath();
        // Each stroke covers the middle of the one before, so that only its edges stay visible.
        (Color, float)[] strokes = isKnown
            ? [(Color.Hex(0xF6E2AC), 62), (Shore.Fade(.55f), 48), (River, 42)]
            : [(Ink.Fade(.6f), 46), (Color.Hex(0xFBEFD2), 39)];
        foreach (var (color, width) in strokes)
        {
            using var pen = Brush.Pen(color, width);
            canvas.DrawPath(river, pen);
        }

        const int ripples = 24;
        using var ripple = Brush.Pen(isKnown ? Palette.White.Fade(.8f) : Ink.Fade(.4f), 4);
        for (int i = 0; i < ripples; i++)
        {
            var lane = new Vector2(0, i % 3 * 9 - 9);
            Vector2 from = At(i / (float)ripples + .01f) + lane, to = At(i / (float)ripples + .026f) + lane;
            canvas.DrawLine(from.X, from.Y, to.X, to.Y, ripple);
        }
    }

    /// <summary>Returns the course of the river, which continues beyond both edges of the map.</summary>
    SKPath RiverPath()
    {
        var points = new List<SKPoint>();
        for (int i = -14; i <= 94; i++)
        {
            var at = At(i / 80f);
            points.Add(new(at.X, at.Y));
        }
        using var path = new SKPathBuilder();
        path.AddPoly([.. points], close: false);
        return path.Detach();
    }

    /// <summary>Draws three vertical folds, each with a dark and a light side.</summary>
    void DrawFolds(SKCanvas canvas, SKRect sheet)
    {
        for (int fold = 1; fold <= 3; fold++)
        {
            float x = Size.X * fold / 4;
            canvas.Fill(sheet with { Left = x - 1.5f, Right = x + 1.5f }, 0, Ink.Fade(.16f));
            canvas.Fill(sheet with { Left = x + 1.5f, Right = x + 5 }, 0, Palette.White.Fade(.28f));
        }
    }

    void DrawRoll(SKCanvas canvas, float left)
    {
        canvas.Fill(new SKRect(left, -8, left + Roll, Size.Y + 6), Roll / 2, Palette.Wood.Lip);
        canvas.Fill(new SKRect(left + 3, -8, left + Roll - 7, Size.Y + 2), Roll / 2, Paper);
        canvas.Fill(new SKRect(left + 6, -2, left + 11, Size.Y - 6), 3, Palette.White.Fade(.75f));
    }
}
