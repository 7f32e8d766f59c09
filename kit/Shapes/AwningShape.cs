using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A striped market awning, narrower at the top and with scallops at the bottom.</summary>
/// <remarks>It is redrawn for each width, so that all stripes are equally wide and both ends have the same colour.</remarks>
public sealed record AwningShape(Color Color) : FittedShape(600, 96)
{
    /// <summary>How much shorter the upper edge is than the lower one, at each end.</summary>
    const float Inset = 26;

    const float Corner = 16;

    // Space for the shadow, and for the scallops, which hang down from the lower edge.
    public override Edges Overhang => new(24, 24, 24, 70);

    public override void Draw(SKCanvas canvas)
    {
        const float usualWidth = 72;
        // An odd number of stripes, so that both ends have the same colour.
        int count = Math.Max(3, (int)(Size.X / usualWidth) | 1);
        float width = Size.X / count, drop = width * .36f;
        canvas.Shadow(SKRect.Create(0, 18, Size.X, Size.Y + drop - 10), 20, 0, 9, .35f);
        for (int i = 0; i < count; i++)
        {
            bool isColored = i % 2 == 0;
            using var stripe = StripePath(i, count);
            DrawStripe(canvas, stripe, isColored ? Color : Palette.Paper);
            using var scallop = ScallopPath(i * width, width, drop);
            canvas.Fill(scallop, isColored ? Color.Lerp(Color, Palette.Dim, .13f) : Color.Lerp(Palette.Paper, Palette.Crust, .3f));
        }
        // The scallops hang down from this edge, in the shadow of the awning.
        canvas.Fill(SKRect.Create(0, Size.Y - 1, Size.X, 5), 0, Palette.Shadow.Fade(.13f));
    }

    /// <summary>Fills a stripe, which is lighter at the top.</summary>
    void DrawStripe(SKCanvas canvas, SKPath stripe, Color color)
    {
        using var gradient = SKShader.CreateLinearGradient(default, new(0, Size.Y),
            [Color.Lerp(color, Palette.White, .28f).ToSkia(), color.ToSkia()], null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = gradient, IsAntialias = true };
        canvas.DrawPath(stripe, paint);
    }

    /// <summary>Returns the outline of a stripe. The first and the last one have a round upper corner.</summary>
    SKPath StripePath(int index, int count)
    {
        float width = Size.X / count, topWidth = (Size.X - 2 * Inset) / count;
        float left = index * width, topLeft = Inset + index * topWidth, topRight = topLeft + topWidth;
        using var path = new SKPathBuilder();
        path.MoveTo(left, Size.Y);
        if (index == 0)
        {
            path.LineTo(topLeft - 2, Corner);
            path.QuadTo(topLeft, 0, topLeft + Corner, 0);
        }
        else
            path.LineTo(topLeft, 0);
        if (index == count - 1)
        {
            path.LineTo(topRight - Corner, 0);
            path.QuadTo(topRight, 0, topRight + 2, Corner);
        }
        else
            path.LineTo(topRight, 0);
        path.LineTo(left + width, Size.Y);
        path.Close();
        return path.Detach();
    }

    /// <summary>Returns the round end of a stripe, which hangs down from the lower edge.</summary>
    SKPath ScallopPath(float left, float width, float drop)
    {
        using var path = new SKPathBuilder();
        path.MoveTo(left, Size.Y - 1);
        path.LineTo(left + width, Size.Y - 1);
        path.LineTo(left + width, Size.Y + drop * .4f);
        path.CubicTo(left + width, Size.Y + drop * 1.35f, left, Size.Y + drop * 1.35f, left, Size.Y + drop * .4f);
        path.Close();
        return path.Detach();
    }
}
