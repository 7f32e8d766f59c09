using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A picture of a riverside in the evening: sky, hills, a town with lit windows, water and pavement.</summary>
public sealed record DuskShape(float Radius = 26) : FittedShape(800, 500)
{
    const float Horizon = .6f, Bank = .84f;

    public override void Draw(SKCanvas canvas)
    {
        using var frame = new SKRoundRect(new SKRect(0, 0, Size.X, Size.Y), Radius);
        canvas.ClipRoundRect(frame, SKClipOperation.Intersect, antialias: true);
        float horizon = Size.Y * Horizon, bank = Size.Y * Bank;
        canvas.Blend(new(0, 0, Size.X, horizon), Color.Hex(0x2E3F86), Color.Hex(0x7A62B4), Color.Hex(0xF3A07C));
        DrawStars(canvas, horizon * .6f);
        SkyShape.DrawHills(canvas, Size.X, horizon, 70, 410, Color.Hex(0x6C5AA6), .4f);
        SkyShape.DrawHills(canvas, Size.X, horizon, 38, 290, Color.Hex(0x54509A), 2.1f);
        DrawTown(canvas, horizon);
        canvas.Blend(new(0, horizon, Size.X, bank), Color.Hex(0xD98A8E), Color.Hex(0x6F66B2), Color.Hex(0x47559E));
        DrawShine(canvas, horizon, bank);
        canvas.Fill(new SKRect(0, bank, Size.X, Size.Y), 0, Color.Hex(0xA9866E));
        canvas.Fill(new SKRect(0, bank, Size.X, bank + 9), 0, Color.Hex(0xE2BE96));
        using var joint = Brush.Pen(Color.Hex(0x8A6A58).Fade(.5f), 4);
        float middle = (bank + 9 + Size.Y) / 2;
        canvas.DrawLine(0, middle, Size.X, middle, joint);
        for (int i = 0; i * 74 < Size.X + 74; i++)
        {
            canvas.DrawLine(i * 74, bank + 9, i * 74 - 8, middle, joint);
            canvas.DrawLine(i * 74 + 34, middle, i * 74 + 24, Size.Y, joint);
        }
    }

    void DrawStars(SKCanvas canvas, float height)
    {
        using var paint = Brush.Paint(Palette.White.Fade(.8f));
        for (int i = 0; i < Size.X / 38; i++)
            canvas.DrawCircle(Scatter(i, 12.9898f) * Size.X, Scatter(i, 78.233f) * height, 1.5f + i % 3 * .9f, paint);
    }

    /// <summary>Returns a number from 0 to 1 that looks random, but is always the same for the same arguments.</summary>
    static float Scatter(int i, float seed)
    {
        float value = MathF.Sin((i + 1) * seed) * 437.585f;
        return value - MathF.Floor(value);
    }

    void DrawTown(SKCanvas canvas, float horizon)
    {
        var (wall, light) = (Color.Hex(0x423F84), Color.Hex(0xFFD777));
        float x = 12;
        for (int i = 0; x < Size.X; i++)
        {
            float width = 46 + i * 37 % 34, height = 26 + i * 53 % 30;
            using (var house = Brush.Polygon(
                new(x, horizon),
                new(x, horizon - height),
                new(x + width / 2, horizon - height - width * .46f),
                new(x + width, horizon - height),
                new(x + width, horizon)))
                canvas.Fill(house, wall);
            for (int window = 0; window < 2; window++)
                if ((i + window) % 3 != 0)
                    canvas.Fill(SKRect.Create(x + width * (.24f + window * .34f), horizon - height + 6, 8, 11), 2, light);
            x += width + (i % 4 == 3 ? 40 : 5);
        }
    }

    void DrawShine(SKCanvas canvas, float horizon, float bank)
    {
        for (int i = 0; i < Size.X / 21; i++)
            canvas.Fill(SKRect.Create(i * 487 % (int)Size.X, horizon + 8 + i * 89 % (int)(bank - horizon - 16), 26 + i * 31 % 46, 4),
                2, Color.Hex(0xFFD9A8).Fade(.16f + i % 3 * .09f));
    }
}
