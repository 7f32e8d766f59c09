using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A picture of the river on a sunny day, seen from a plane: sky, clouds, hills and water.</summary>
/// <param name="Water">The share of the height that the water takes.</param>
/// <param name="Radius">The radius of the corners.</param>
public sealed record SkyShape(float Water = .42f, float Radius = 26) : FittedShape(800, 500)
{
    /// <summary>The colours of the picture at its upper and its lower edge.</summary>
    public static readonly Color Top = Color.Hex(0x6FC3EE), Bottom = Color.Hex(0x3FB4DC);

    public override void Draw(SKCanvas canvas)
    {
        using var frame = new SKRoundRect(new SKRect(0, 0, Size.X, Size.Y), Radius);
        canvas.ClipRoundRect(frame, SKClipOperation.Intersect, antialias: true);
        float horizon = Size.Y * (1 - Water);
        canvas.Blend(new(0, 0, Size.X, horizon), Top, Color.Hex(0xD6F1F7));
        for (int i = 0; i < Size.X / 230; i++)
            Cloud(canvas, 90 + i * 263, 50 + i * 97 % (int)(horizon * .5f), .7f + i % 3 * .25f);
        DrawHills(canvas, Size.X, horizon, 46, 420, Color.Hex(0xA9D9B0), .4f);
        DrawHills(canvas, Size.X, horizon, 24, 300, Color.Hex(0x84C56B), 2.4f);
        canvas.Blend(new(0, horizon, Size.X, Size.Y), Color.Hex(0x7FD9EE), Bottom);
        for (int i = 0; i < Size.X / 26; i++)
            canvas.Fill(SKRect.Create(i * 487 % (int)Size.X, horizon + 14 + i * 89 % (int)(Size.Y - horizon - 20), 30 + i * 31 % 50, 5),
                2.5f, Palette.White.Fade(.3f));
    }

    static void Cloud(SKCanvas canvas, float x, float y, float size)
    {
        using var paint = Brush.Paint(Palette.White.Fade(.85f));
        foreach (var (left, up, radius) in new[] { (-46f, 0f, 24f), (-14f, -14f, 34f), (26f, -6f, 28f), (56f, 4f, 18f) })
            canvas.DrawCircle(x + left * size, y + up * size, radius * size, paint);
        canvas.DrawRoundRect(SKRect.Create(x - 66 * size, y + 2 * size, 136 * size, 22 * size), 11 * size, 11 * size, paint);
    }

    /// <summary>Draws a line of soft hills on the horizon.</summary>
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
}
