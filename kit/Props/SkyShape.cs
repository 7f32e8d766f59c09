using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A picture of the river on a sunny day, seen from a plane: sky, clouds, hills and water.</summary>
/// <param name="Water">The share of the height that the water takes.</param>
/// <param name="Radius">The radius of the corners.</param>
public sealed record SkyShape(float Water = .42f, float Radius = 26) : RiverViewShape(Radius)
{
    /// <summary>The colours of the picture at its upper and its lower edge.</summary>
    public static readonly Color Top = Color.Hex(0x6FC3EE), Bottom = Color.Hex(0x3FB4DC);

    protected override float Horizon => Size.Y * (1 - Water);

    protected override void DrawView(SKCanvas canvas)
    {
        canvas.Blend(new(0, 0, Size.X, Horizon), Top, Color.Hex(0xD6F1F7));
        DrawClouds(canvas);
        DrawHills(canvas, height: 46, width: 420, start: .4f, Color.Hex(0xA9D9B0));
        DrawHills(canvas, height: 24, width: 300, start: 2.4f, Color.Hex(0x84C56B));
        canvas.Blend(new(0, Horizon, Size.X, Size.Y), Color.Hex(0x7FD9EE), Bottom);
        DrawWaves(canvas);
    }

    /// <summary>Draws clouds of three sizes in the sky.</summary>
    void DrawClouds(SKCanvas canvas)
    {
        const float left = 90, top = 50, distance = 263;
        for (int i = 0; i * distance < Size.X; i++)
            DrawCloud(canvas, left + i * distance, top + Scatter.Number(i, prime: 97, limit: Horizon * .5f), scale: .7f + i % 3 * .25f);
    }

    /// <summary>Draws four round puffs with a flat base below them.</summary>
    static void DrawCloud(SKCanvas canvas, float x, float y, float scale)
    {
        using var white = Brush.Paint(Palette.White.Fade(.85f));
        canvas.Save();
        canvas.Translate(x, y);
        canvas.Scale(scale);
        canvas.DrawCircle(-46, 0, 24, white);
        canvas.DrawCircle(-14, -14, 34, white);
        canvas.DrawCircle(26, -6, 28, white);
        canvas.DrawCircle(56, 4, 18, white);
        canvas.DrawRoundRect(new SKRect(-66, 2, 70, 24), 11, 11, white);
        canvas.Restore();
    }

    /// <summary>Draws short white lines all over the water.</summary>
    void DrawWaves(SKCanvas canvas)
    {
        const float widthPerWave = 26, thickness = 5;
        float top = Horizon + 14, height = Size.Y - Horizon - 20;
        for (int i = 0; i < Size.X / widthPerWave; i++)
        {
            float x = Scatter.Number(i, prime: 487, limit: Size.X), y = top + Scatter.Number(i, prime: 89, limit: height);
            float length = 30 + Scatter.Number(i, prime: 31, limit: 50);
            canvas.Fill(SKRect.Create(x, y, length, thickness), thickness / 2, Palette.White.Fade(.3f));
        }
    }
}
