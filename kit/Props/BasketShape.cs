using SkiaSharp;

namespace Corvane.Kit;

/// <summary>The front of a wicker basket, with a striped cloth over its rim. Items in the basket are placed behind this shape.</summary>
/// <param name="Cloth">The colour of every second stripe. The others are white.</param>
public sealed record BasketShape(Color Cloth) : FittedShape(600, 200)
{
    const float Radius = 54, Narrower = 34, Lip = 12, Row = 25, Wicker = 62, Stripe = 58;

    public override Edges Overhang => new(30, 10, 30, 40);

    public override void Draw(SKCanvas canvas)
    {
        using (var whole = Body(0))
        {
            canvas.Shadow(whole, 9, 9, .35f);
            canvas.Fill(whole, Palette.Wood.Lip);
        }
        using (var front = Body(Lip))
        {
            canvas.Save();
            canvas.ClipPath(front, SKClipOperation.Intersect, antialias: true);
            Weave(canvas);
            canvas.Restore();
        }
        HangCloth(canvas);
    }

    /// <summary>Draws the wicker: each strand runs over one vertical stake and under the next.</summary>
    void Weave(SKCanvas canvas)
    {
        canvas.Fill(new SKRect(0, 0, Size.X, Size.Y), 0, Color.Lerp(Palette.Wood.Lip, Palette.Sign.Face, .5f));
        for (int row = 0; row * Row < Size.Y; row++)
            for (float x = -Wicker + row % 2 * Wicker; x < Size.X; x += 2 * Wicker)
            {
                // The strand is light where it lies over a stake, and dark where it lies under one.
                Strand(canvas, SKRect.Create(x - 9, row * Row + 1, Wicker + 18, Row + 3), isOver: true);
                Strand(canvas, SKRect.Create(x + Wicker + 4, row * Row + 5, Wicker - 8, Row - 6), isOver: false);
            }
    }

    static void Strand(SKCanvas canvas, SKRect rect, bool isOver)
    {
        var (light, face) = isOver ? (Palette.Wood.Light, Palette.Wood.Face) : (Palette.Wood.Lip, Color.Lerp(Palette.Wood.Lip, Palette.Sign.Face, .4f));
        using var shade = SKShader.CreateLinearGradient(new(0, rect.Top), new(0, rect.Bottom),
            [light.ToSkia(), face.ToSkia(), Color.Lerp(face, Palette.Wood.Lip, .7f).ToSkia()], [0, .45f, 1], SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shade, IsAntialias = true };
        canvas.DrawRoundRect(rect, rect.Height / 2, rect.Height / 2, paint);
    }

    void HangCloth(SKCanvas canvas)
    {
        int count = (int)(Size.X / Stripe) | 1;
        float width = (Size.X + 16) / count;
        canvas.Fill(SKRect.Create(4, 30, Size.X - 8, 42), 20, Palette.Shadow.Fade(.2f));
        for (int i = 0; i < count; i++)
        {
            var color = i % 2 == 0 ? Cloth : Palette.White;
            var rect = SKRect.Create(-8 + i * width, -4, width + .5f, 66);
            using var strip = new SKRoundRect();
            strip.SetRectRadii(rect, [new(i == 0 ? 16 : 0, 16), new(i == count - 1 ? 16 : 0, 16), new(width / 2, width / 2), new(width / 2, width / 2)]);
            using var paint = Brush.Paint(color);
            canvas.DrawRoundRect(strip, paint);
        }
        canvas.Fill(SKRect.Create(-8, -4, Size.X + 16, 7), 3, Palette.White.Fade(.45f));
    }

    /// <summary>Returns the outline of the basket, which is narrower at the bottom.</summary>
    SKPath Body(float lip)
    {
        float bottom = Size.Y - lip;
        using var path = new SKPathBuilder();
        path.MoveTo(0, 0);
        path.LineTo(Size.X, 0);
        path.LineTo(Size.X - Narrower * .7f, bottom - Radius);
        path.QuadTo(Size.X - Narrower, bottom, Size.X - Narrower - Radius, bottom);
        path.LineTo(Narrower + Radius, bottom);
        path.QuadTo(Narrower, bottom, Narrower * .7f, bottom - Radius);
        path.Close();
        return path.Detach();
    }
}
