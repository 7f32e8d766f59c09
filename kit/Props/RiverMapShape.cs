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

    internal static readonly Color Paper = Color.Hex(0xF8E6BE), Ink = Color.Hex(0xA9794A);

    static readonly Color LowerEdge = Color.Hex(0xE6C78E);

    /// <summary>The space for the shadow, and for the ends of the rolls.</summary>
    public override Edges Overhang => new(40, 26, 40, 50);

    /// <summary>Returns a point of the river, in UI units from the top left.</summary>
    /// <param name="progress">0 is the start of the journey and 1 its end. The river continues beyond both.</param>
    public Vector2 At(float progress)
    {
        // One and a half large bends with three small ones on them. Their heights are relative to that of the map.
        float largeBends = .13f * MathF.Sin(progress * 9.2f + .6f), smallBends = .03f * MathF.Sin(progress * 21);
        return new(Ends + progress * (Size.X - 2 * Ends), Size.Y * (.6f + largeBends + smallBends));
    }

    public override void Draw(SKCanvas canvas)
    {
        var sheet = new SKRect(Roll / 2, 8, Size.X - Roll / 2, Size.Y - 10);
        var picture = sheet.Shrink(14);
        canvas.Shadow(new SKRect(0, 0, Size.X, Size.Y), 14, 10, 12, .4f);
        canvas.Fill(sheet with { Top = sheet.Top + 2, Bottom = sheet.Bottom + 8 }, 8, LowerEdge);
        canvas.Fill(sheet, 8, Paper);
        DrawPicture(canvas, picture);
        canvas.Line(picture, 6, Ink.Fade(.55f), 4);
        DrawFolds(canvas, sheet);
        DrawRoll(canvas, 0);
        DrawRoll(canvas, Size.X - Roll);
    }

    /// <summary>Draws the same land twice: in colour where the player has been, and as a sketch everywhere else.</summary>
    void DrawPicture(SKCanvas canvas, SKRect picture)
    {
        var land = new RiverLand(this);
        using var known = KnownPart(picture);
        DrawLand(SKClipOperation.Difference, LandColors.Sketched);
        DrawLand(SKClipOperation.Intersect, LandColors.Painted);

        void DrawLand(SKClipOperation part, LandColors colors)
        {
            canvas.Save();
            canvas.ClipRect(picture);
            canvas.ClipPath(known, part, antialias: true);
            land.Draw(canvas, colors);
            canvas.Restore();
        }
    }

    /// <summary>Returns the part of the picture where the player has been. Its right edge looks like the ends of broad brush strokes.</summary>
    SKPath KnownPart(SKRect picture)
    {
        const int strokes = 11;
        float border = At(Progress).X, height = picture.Height / strokes;
        using var path = new SKPathBuilder();
        path.MoveTo(picture.Left, picture.Top);
        for (int i = 0; i < strokes; i++)
        {
            // The strokes end up to 36 units before or behind the border. Adding two waves of different lengths makes this look random.
            float end = border + 26 * MathF.Sin(i * 2.3f) + 10 * MathF.Sin(i * 5.1f), top = picture.Top + i * height;
            path.LineTo(end - 8, top);
            path.CubicTo(end + 16, top + height * .1f, end + 16, top + height * .9f, end - 8, top + height);
        }
        path.LineTo(picture.Left, picture.Bottom);
        path.Close();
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

    /// <summary>Draws rolled-up paper with its dark edge and a reflection.</summary>
    void DrawRoll(SKCanvas canvas, float left)
    {
        canvas.Fill(new SKRect(left, -8, left + Roll, Size.Y + 6), Roll / 2, Palette.Wood.Lip);
        canvas.Fill(new SKRect(left + 3, -8, left + Roll - 7, Size.Y + 2), Roll / 2, Paper);
        canvas.Fill(new SKRect(left + 6, -2, left + 11, Size.Y - 6), 3, Palette.White.Fade(.75f));
    }
}
