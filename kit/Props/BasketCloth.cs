using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Draws the striped cloth that hangs over the rim of a <see cref="BasketShape"/>.</summary>
static class BasketCloth
{
    /// <summary>Draws the cloth for a basket whose rim begins at the point (0, 0).</summary>
    /// <param name="color">The colour of every second stripe. The others are white.</param>
    public static void Draw(SKCanvas canvas, float basketWidth, Color color)
    {
        const float overhang = 8, usualStripe = 58;
        var cloth = new SKRect(-overhang, -4, basketWidth + overhang, 62);
        DrawShadow(canvas, cloth);
        // The number of stripes is odd, so that both ends have the same colour.
        int count = (int)(basketWidth / usualStripe) | 1;
        for (int i = 0; i < count; i++)
            DrawStripe(canvas, cloth, i, count, i % 2 == 0 ? color : Palette.White);
        // The light edge along the rim.
        canvas.Fill(cloth with { Bottom = cloth.Top + 7 }, 3, Palette.White.Fade(.45f));
    }

    /// <summary>Draws the shadow of the cloth on the wicker below it.</summary>
    static void DrawShadow(SKCanvas canvas, SKRect cloth)
    {
        const float inset = 12, length = 10;
        var shadow = new SKRect(cloth.Left + inset, 30, cloth.Right - inset, cloth.Bottom + length);
        canvas.Fill(shadow, 20, Palette.Shadow.Fade(.2f));
    }

    /// <summary>Draws a stripe, which is round at the bottom. The first and the last one also have a round upper corner.</summary>
    static void DrawStripe(SKCanvas canvas, SKRect cloth, int index, int count, Color color)
    {
        // The small overlap hides the seam between two stripes.
        const float corner = 16, overlap = .5f;
        float width = cloth.Width / count;
        var area = SKRect.Create(cloth.Left + index * width, cloth.Top, width + overlap, cloth.Height);
        SKPoint topLeft = new(index == 0 ? corner : 0, corner), topRight = new(index == count - 1 ? corner : 0, corner), bottom = new(width / 2, width / 2);
        using var stripe = new SKRoundRect();
        stripe.SetRectRadii(area, [topLeft, topRight, bottom, bottom]);
        using var paint = Brush.Paint(color);
        canvas.DrawRoundRect(stripe, paint);
    }
}
