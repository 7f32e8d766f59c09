using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A picture of a riverside in the evening: sky, hills, a town with lit windows, water and pavement.</summary>
/// <param name="Radius">The radius of the corners.</param>
public sealed record DuskShape(float Radius = 26) : RiverViewShape(Radius)
{
    protected override float Horizon => Size.Y * .6f;

    /// <summary>The y position at which the water ends and the pavement begins.</summary>
    float Bank => Size.Y * .84f;

    protected override void DrawView(SKCanvas canvas)
    {
        canvas.Blend(new(0, 0, Size.X, Horizon), Color.Hex(0x2E3F86), Color.Hex(0x7A62B4), Color.Hex(0xF3A07C));
        DrawStars(canvas);
        DrawHills(canvas, height: 70, width: 410, start: .4f, Color.Hex(0x6C5AA6));
        DrawHills(canvas, height: 38, width: 290, start: 2.1f, Color.Hex(0x54509A));
        HouseRow.Draw(canvas, Size.X, ground: Horizon);
        canvas.Blend(new(0, Horizon, Size.X, Bank), Color.Hex(0xD98A8E), Color.Hex(0x6F66B2), Color.Hex(0x47559E));
        DrawReflections(canvas);
        DrawPavement(canvas);
    }

    /// <summary>Draws stars of three sizes.</summary>
    void DrawStars(SKCanvas canvas)
    {
        const float widthPerStar = 38;
        // Closer to the horizon, the sky is too bright for stars.
        float bottom = Horizon * .6f;
        using var white = Brush.Paint(Palette.White.Fade(.8f));
        for (int i = 0; i < Size.X / widthPerStar; i++)
        {
            float x = Size.X * Scatter.Share(i, seed: 12.9898f), y = bottom * Scatter.Share(i, seed: 78.233f);
            canvas.DrawCircle(x, y, 1.5f + i % 3 * .9f, white);
        }
    }

    /// <summary>Draws short lines of light all over the water. Some are brighter than others.</summary>
    void DrawReflections(SKCanvas canvas)
    {
        const float widthPerLine = 21, thickness = 4, margin = 8;
        float top = Horizon + margin, height = Bank - Horizon - 2 * margin;
        for (int i = 0; i < Size.X / widthPerLine; i++)
        {
            float x = Scatter.Number(i, prime: 487, limit: Size.X), y = top + Scatter.Number(i, prime: 89, limit: height);
            float length = 26 + Scatter.Number(i, prime: 31, limit: 46), opacity = .16f + i % 3 * .09f;
            canvas.Fill(SKRect.Create(x, y, length, thickness), thickness / 2, Color.Hex(0xFFD9A8).Fade(opacity));
        }
    }

    /// <summary>Draws a light kerb, and two rows of slabs below it.</summary>
    void DrawPavement(SKCanvas canvas)
    {
        const float kerb = 9, slabWidth = 74;
        float top = Bank + kerb, middle = (top + Size.Y) / 2;
        canvas.Fill(new SKRect(0, Bank, Size.X, Size.Y), 0, Color.Hex(0xA9866E));
        canvas.Fill(new SKRect(0, Bank, Size.X, top), 0, Color.Hex(0xE2BE96));
        using var joint = Brush.Pen(Color.Hex(0x8A6A58).Fade(.5f), 4);
        canvas.DrawLine(0, middle, Size.X, middle, joint);
        for (float x = 0; x < Size.X + slabWidth; x += slabWidth)
        {
            // The joints lean to the left, and those of the lower row are between those of the upper one.
            canvas.DrawLine(x, top, x - 8, middle, joint);
            canvas.DrawLine(x + 34, middle, x + 24, Size.Y, joint);
        }
    }
}
