using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The front of a wicker basket, with a striped cloth over its rim. Items in the basket are placed behind this shape.</summary>
/// <param name="Cloth">The colour of every second stripe. The others are white.</param>
public sealed record BasketShape(Color Cloth) : FittedShape(600, 200)
{
    /// <summary>The height of a strand of wicker, and the distance between the vertical stakes around which the strands are woven.</summary>
    const float StrandHeight = 25, StakeDistance = 62;

    static readonly Color Dark = Color.Lerp(Palette.Wood.Lip, Palette.Sign.Face, .4f);

    public override Edges Overhang => new(30, 10, 30, 40);

    public override void Draw(SKCanvas canvas)
    {
        using (var whole = Outline(Size.Y))
        {
            canvas.Shadow(whole, 9, 9, .35f);
            canvas.Fill(whole, Palette.Wood.Lip);
        }
        // The lower edge of the basket stays visible below the wicker.
        using (var front = Outline(Size.Y - 12))
        {
            canvas.Save();
            canvas.ClipPath(front, SKClipOperation.Intersect, antialias: true);
            DrawWicker(canvas);
            canvas.Restore();
        }
        DrawCloth(canvas);
    }

    /// <summary>Returns the outline of the basket, which is narrower at the bottom and has two round corners there.</summary>
    SKPath Outline(float bottom)
    {
        const float radius = 54, inset = 34;
        using var path = new SKPathBuilder();
        path.MoveTo(0, 0);
        path.LineTo(Size.X, 0);
        path.LineTo(Size.X - inset * .7f, bottom - radius);
        path.QuadTo(Size.X - inset, bottom, Size.X - inset - radius, bottom);
        path.LineTo(inset + radius, bottom);
        path.QuadTo(inset, bottom, inset * .7f, bottom - radius);
        path.Close();
        return path.Detach();
    }

    void DrawWicker(SKCanvas canvas)
    {
        canvas.Fill(new SKRect(0, 0, Size.X, Size.Y), 0, Color.Lerp(Palette.Wood.Lip, Palette.Sign.Face, .5f));
        for (int row = 0; row * StrandHeight < Size.Y; row++)
        {
            float top = row * StrandHeight;
            // Each strand runs over one stake, where it is light and thick, and under the next. The rows take turns.
            for (float x = -StakeDistance + row % 2 * StakeDistance; x < Size.X; x += 2 * StakeDistance)
            {
                var over = SKRect.Create(x - 9, top + 1, StakeDistance + 18, StrandHeight + 3);
                DrawStrand(canvas, over, Palette.Wood.Light, Palette.Wood.Face);
                var under = SKRect.Create(x + StakeDistance + 4, top + 5, StakeDistance - 8, StrandHeight - 6);
                DrawStrand(canvas, under, Palette.Wood.Lip, Dark);
            }
        }
    }

    /// <summary>Draws a visible piece of a strand, which looks round because its lower edge is dark.</summary>
    static void DrawStrand(SKCanvas canvas, SKRect rect, Color top, Color middle)
    {
        using var shade = SKShader.CreateLinearGradient(new(0, rect.Top), new(0, rect.Bottom),
            [top.ToSkia(), middle.ToSkia(), Color.Lerp(middle, Palette.Wood.Lip, .7f).ToSkia()], [0, .45f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shade, IsAntialias = true };
        canvas.DrawRoundRect(rect, rect.Height / 2, rect.Height / 2, paint);
    }

    /// <summary>Draws the cloth, which hangs over the rim of the basket. Its stripes are round at the bottom.</summary>
    void DrawCloth(SKCanvas canvas)
    {
        var cloth = new SKRect(-8, -4, Size.X + 8, 62);
        canvas.Fill(new SKRect(cloth.Left + 12, 30, cloth.Right - 12, cloth.Bottom + 10), 20, Palette.Shadow.Fade(.2f));
        const float usualWidth = 58;
        // The number of stripes is odd, so that both ends have the same colour.
        int count = (int)(Size.X / usualWidth) | 1;
        float width = cloth.Width / count;
        for (int i = 0; i < count; i++)
        {
            // The small overlap hides the seam between two stripes.
            var rect = SKRect.Create(cloth.Left + i * width, cloth.Top, width + .5f, cloth.Height);
            SKPoint topLeft = new(i == 0 ? 16 : 0, 16), topRight = new(i == count - 1 ? 16 : 0, 16), bottom = new(width / 2, width / 2);
            using var stripe = new SKRoundRect();
            stripe.SetRectRadii(rect, [topLeft, topRight, bottom, bottom]);
            using var paint = Brush.Paint(i % 2 == 0 ? Cloth : Palette.White);
            canvas.DrawRoundRect(stripe, paint);
        }
        canvas.Fill(cloth with { Bottom = cloth.Top + 7 }, 3, Palette.White.Fade(.45f));
    }
}
