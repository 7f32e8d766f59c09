using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A picture of a riverside in the evening: sky, hills, a town with lit windows, water and pavement.</summary>
/// <param name="Radius">The radius of the corners.</param>
public sealed record DuskShape(float Radius = 26) : FittedShape(800, 500)
{
    /// <summary>The y position at which the sky ends and the water begins.</summary>
    float Horizon => Size.Y * .6f;

    /// <summary>The y position at which the water ends and the pavement begins.</summary>
    float Bank => Size.Y * .84f;

    public override void Draw(SKCanvas canvas)
    {
        using var frame = new SKRoundRect(new SKRect(0, 0, Size.X, Size.Y), Radius);
        canvas.Save();
        canvas.ClipRoundRect(frame, SKClipOperation.Intersect, antialias: true);
        canvas.Blend(new(0, 0, Size.X, Horizon), Color.Hex(0x2E3F86), Color.Hex(0x7A62B4), Color.Hex(0xF3A07C));
        DrawStars(canvas);
        SkyShape.DrawHills(canvas, Size.X, Horizon, height: 70, width: 410, Color.Hex(0x6C5AA6), start: .4f);
        SkyShape.DrawHills(canvas, Size.X, Horizon, height: 38, width: 290, Color.Hex(0x54509A), start: 2.1f);
        DrawTown(canvas);
        canvas.Blend(new(0, Horizon, Size.X, Bank), Color.Hex(0xD98A8E), Color.Hex(0x6F66B2), Color.Hex(0x47559E));
        DrawReflections(canvas);
        DrawPavement(canvas);
        canvas.Restore();
    }

    void DrawStars(SKCanvas canvas)
    {
        float bottom = Horizon * .6f;
        using var paint = Brush.Paint(Palette.White.Fade(.8f));
        for (int i = 0; i < Size.X / 38; i++)
            canvas.DrawCircle(Scatter(i, 12.9898f) * Size.X, Scatter(i, 78.233f) * bottom, 1.5f + i % 3 * .9f, paint);
    }

    /// <summary>Returns a number from 0 to 1 that looks random, but is always the same for the same arguments.</summary>
    static float Scatter(int i, float seed)
    {
        float value = MathF.Sin((i + 1) * seed) * 437.585f;
        return value - MathF.Floor(value);
    }

    /// <summary>Draws a row of houses along the horizon. The remainders only make their sizes, gaps and lit windows differ.</summary>
    void DrawTown(SKCanvas canvas)
    {
        Color wall = Color.Hex(0x423F84), light = Color.Hex(0xFFD777);
        float x = 12;
        for (int i = 0; x < Size.X; i++)
        {
            float width = 46 + i * 37 % 34, eaves = Horizon - (26 + i * 53 % 30);
            using var house = Brush.Polygon(
                new(x, Horizon),
                new(x, eaves),
                new(x + width / 2, eaves - width * .46f),
                new(x + width, eaves),
                new(x + width, Horizon));
            canvas.Fill(house, wall);
            for (int window = 0; window < 2; window++)
                if ((i + window) % 3 != 0)
                    canvas.Fill(SKRect.Create(x + width * (.24f + window * .34f), eaves + 6, 8, 11), 2, light);
            bool isEndOfBlock = i % 4 == 3;
            x += width + (isEndOfBlock ? 40 : 5);
        }
    }

    /// <summary>Draws short lines of light on the water. The products and remainders only scatter them.</summary>
    void DrawReflections(SKCanvas canvas)
    {
        int width = Math.Max(1, (int)Size.X), height = Math.Max(1, (int)(Bank - Horizon - 16));
        for (int i = 0; i < Size.X / 21; i++)
            canvas.Fill(SKRect.Create(i * 487 % width, Horizon + 8 + i * 89 % height, 26 + i * 31 % 46, 4),
                2, Color.Hex(0xFFD9A8).Fade(.16f + i % 3 * .09f));
    }

    /// <summary>Draws a light kerb, and two rows of slabs below it.</summary>
    void DrawPavement(SKCanvas canvas)
    {
        const float kerb = 9, slab = 74;
        canvas.Fill(new SKRect(0, Bank, Size.X, Size.Y), 0, Color.Hex(0xA9866E));
        canvas.Fill(new SKRect(0, Bank, Size.X, Bank + kerb), 0, Color.Hex(0xE2BE96));
        float top = Bank + kerb, middle = (top + Size.Y) / 2;
        using var joint = Brush.Pen(Color.Hex(0x8A6A58).Fade(.5f), 4);
        canvas.DrawLine(0, middle, Size.X, middle, joint);
        for (float x = 0; x < Size.X + slab; x += slab)
        {
            // The joints lean to the left, and those of the lower row are between those of the upper one.
            canvas.DrawLine(x, top, x - 8, middle, joint);
            canvas.DrawLine(x + 34, middle, x + 24, Size.Y, joint);
        }
    }
}
