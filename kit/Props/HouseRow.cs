using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Draws a row of dark houses with lit windows, as seen from far away in the evening.</summary>
static class HouseRow
{
    static readonly Color Wall = Color.Hex(0x423F84), Light = Color.Hex(0xFFD777);

    /// <summary>Draws blocks of four houses. Each house has one or two lit windows.</summary>
    /// <param name="width">The width of the whole picture.</param>
    /// <param name="ground">The y position on which the houses stand.</param>
    public static void Draw(SKCanvas canvas, float width, float ground)
    {
        const int housesPerBlock = 4;
        const float blockGap = 40, houseGap = 5;
        float x = 12;
        for (int i = 0; x < width; i++)
        {
            float houseWidth = 46 + Scatter.Number(i, prime: 37, limit: 34), wallHeight = 26 + Scatter.Number(i, prime: 53, limit: 30);
            var wall = new SKRect(x, ground - wallHeight, x + houseWidth, ground);
            DrawHouse(canvas, wall);
            if (i % 3 != 0)
                DrawWindow(canvas, wall, .24f);
            if (i % 3 != 2)
                DrawWindow(canvas, wall, .58f);
            bool isEndOfBlock = (i + 1) % housesPerBlock == 0;
            x += houseWidth + (isEndOfBlock ? blockGap : houseGap);
        }
    }

    static void DrawHouse(SKCanvas canvas, SKRect wall)
    {
        float roofHeight = wall.Width * .46f;
        using var house = Brush.Polygon(
            new(wall.Left, wall.Bottom),
            new(wall.Left, wall.Top),
            new(wall.MidX, wall.Top - roofHeight),
            new(wall.Right, wall.Top),
            new(wall.Right, wall.Bottom));
        canvas.Fill(house, Wall);
    }

    /// <param name="position">The left edge of the window, as a share of the wall's width.</param>
    static void DrawWindow(SKCanvas canvas, SKRect wall, float position) =>
        canvas.Fill(SKRect.Create(wall.Left + wall.Width * position, wall.Top + 6, 8, 11), 2, Light);
}
