using SkiaSharp;

namespace Corvane.Kit;

/// <summary>A striped awning for market stalls and windows. It is narrower at the top, and a scallop hangs down from each stripe.</summary>
/// <param name="Color">The colour of the first stripe, the last one, and every second one between them. The others are cream.</param>
public sealed record AwningShape(Color Color) : FittedShape(600, 96)
{
    /// <summary>The usual width of a stripe. Stripes are a little wider or narrower, so that a whole number of them fits.</summary>
    const float UsualStripe = 72;

    /// <summary>How much shorter the upper edge is than the lower one, at each end.</summary>
    const float Inset = 26;

    /// <summary>The radius of the upper corners.</summary>
    const float Corner = 16;

    // Space for the shadow, and for the scallops, which hang down from the lower edge.
    public override Edges Overhang => new(24, 24, 24, 70);

    public override void Draw(SKCanvas canvas)
    {
        // "| 1" makes the number odd, so that both ends have the same colour.
        int count = Math.Max(3, (int)(Size.X / UsualStripe) | 1);
        float width = Size.X / count, scallopHeight = width * .36f;
        canvas.Shadow(SKRect.Create(0, 18, Size.X, Size.Y + scallopHeight - 10), 20, drop: 0, blur: 9, strength: .35f);
        // The scallops are a little darker than their stripes.
        var colored = (Stripe: Color, Scallop: Color.Lerp(Color, Palette.Dim, .13f));
        var cream = (Stripe: Palette.Paper, Scallop: Color.Lerp(Palette.Paper, Palette.Crust, .3f));
        for (int i = 0; i < count; i++)
        {
            var colors = i % 2 == 0 ? colored : cream;
            using var stripe = StripePath(i, count);
            DrawStripe(canvas, stripe, colors.Stripe);
            using var scallop = ScallopPath(i * width, width, scallopHeight);
            canvas.Fill(scallop, colors.Scallop);
        }
        // A thin shadow separates the scallops from the stripes.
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
        // The sides of the awning lean outwards, so its round corners begin a little farther out.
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
    SKPath ScallopPath(float left, float width, float height)
    {
        // The sides are straight at first. The curve doesn't reach its control points, so these are lower than its lowest point.
        float top = Size.Y - 1, right = left + width, curveStart = Size.Y + height * .4f, controls = Size.Y + height * 1.35f;
        using var path = new SKPathBuilder();
        path.MoveTo(left, top);
        path.LineTo(right, top);
        path.LineTo(right, curveStart);
        path.CubicTo(right, controls, left, controls, left, curveStart);
        path.Close();
        return path.Detach();
    }
}
