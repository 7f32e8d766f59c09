using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A picture of the river on a sunny day, seen from a plane: sky, clouds, hills and water.</summary>
/// <param name="Water">The share of the height that the water takes.</param>
/// <param name="Radius">The radius of the corners.</param>
public sealed record SkyShape(float Water = .42f, float Radius = 26) : FittedShape(800, 500)
{
    /// <summary>The colours of the picture at its upper and its lower edge.</summary>
    public static readonly Color Top = Color.Hex(0x6FC3EE), Bottom = Color.Hex(0x3FB4DC);

    /// <summary>The y position at which the sky ends and the water begins.</summary>
    float Horizon => Size.Y * (1 - Water);

    public override void Draw(SKCanvas canvas)
    {
        using var frame = new SKRoundRect(new SKRect(0, 0, Size.X, Size.Y), Radius);
        canvas.Save();
        canvas.ClipRoundRect(frame, SKClipOperation.Intersect, antialias: true);
        canvas.Blend(new(0, 0, Size.X, Horizon), Top, Color.Hex(0xD6F1F7));
        DrawClouds(canvas);
        DrawHills(canvas, Size.X, Horizon, height: 46, width: 420, Color.Hex(0xA9D9B0), start: .4f);
        DrawHills(canvas, Size.X, Horizon, height: 24, width: 300, Color.Hex(0x84C56B), start: 2.4f);
        canvas.Blend(new(0, Horizon, Size.X, Size.Y), Color.Hex(0x7FD9EE), Bottom);
        DrawWaves(canvas);
        canvas.Restore();
    }

    /// <summary>Draws a line of soft hills on the horizon.</summary>
    /// <param name="end">The width of the picture.</param>
    /// <param name="horizon">The y position of the horizon.</param>
    /// <param name="height">The average height of the hills.</param>
    /// <param name="width">About half the distance from one hill to the next.</param>
    /// <param name="color">The colour of the hills.</param>
    /// <param name="start">A number that makes lines of hills differ.</param>
    internal static void DrawHills(SKCanvas canvas, float end, float horizon, float height, float width, Color color, float start)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(0, horizon);
        for (float x = 0; x <= end + 10; x += 10)
            path.LineTo(x, horizon - height * (1.1f + MathF.Sin(x / width * 3 + start) * .6f + MathF.Sin(x / width * 7 + start) * .2f));
        path.LineTo(end + 10, horizon);
        path.Close();
        using var hills = path.Detach();
        canvas.Fill(hills, color);
    }

    /// <summary>Draws clouds in the upper half of the sky. The products and remainders only scatter them.</summary>
    void DrawClouds(SKCanvas canvas)
    {
        int height = Math.Max(1, (int)(Horizon * .5f));
        for (int i = 0; i < Size.X / 230; i++)
            DrawCloud(canvas, 90 + i * 263, 50 + i * 97 % height, .7f + i % 3 * .25f);
    }

    /// <summary>Draws four round puffs with a flat base below them.</summary>
    static void DrawCloud(SKCanvas canvas, float x, float y, float size)
    {
        using var paint = Brush.Paint(Palette.White.Fade(.85f));
        foreach (var (right, down, radius) in new[] { (-46f, 0f, 24f), (-14f, -14f, 34f), (26f, -6f, 28f), (56f, 4f, 18f) })
            canvas.DrawCircle(x + right * size, y + down * size, radius * size, paint);
        canvas.DrawRoundRect(SKRect.Create(x - 66 * size, y + 2 * size, 136 * size, 22 * size), 11 * size, 11 * size, paint);
    }

    /// <summary>Draws short white lines on the water, scattered like the clouds.</summary>
    void DrawWaves(SKCanvas canvas)
    {
        int width = Math.Max(1, (int)Size.X), height = Math.Max(1, (int)(Size.Y - Horizon - 20));
        for (int i = 0; i < Size.X / 26; i++)
            canvas.Fill(SKRect.Create(i * 487 % width, Horizon + 14 + i * 89 % height, 30 + i * 31 % 50, 5), 2.5f, Palette.White.Fade(.3f));
    }
}
