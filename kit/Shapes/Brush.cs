using SkiaSharp;

namespace Corvane.Kit;

/// <summary>Drawing methods that all shapes of the kit use.</summary>
static class Brush
{
    public static void Fill(this SKCanvas canvas, SKRect rect, float radius, Color color)
    {
        using var paint = Paint(color);
        canvas.DrawRoundRect(rect, radius, radius, paint);
    }

    public static void Fill(this SKCanvas canvas, SKPath path, Color color)
    {
        using var paint = Paint(color);
        canvas.DrawPath(path, paint);
    }

    /// <summary>Fills a circle.</summary>
    public static void Dot(this SKCanvas canvas, float x, float y, float radius, Color color)
    {
        using var paint = Paint(color);
        canvas.DrawCircle(x, y, radius, paint);
    }

    /// <summary>Draws a line along the inner side of a rounded rectangle's edge.</summary>
    public static void Line(this SKCanvas canvas, SKRect rect, float radius, Color color, float width, SKPathEffect? dash = null)
    {
        using var paint = Pen(color, width);
        paint.PathEffect = dash;
        canvas.DrawRoundRect(Shrink(rect, width / 2), radius - width / 2, radius - width / 2, paint);
    }

    /// <summary>Draws the shadow of a rectangle with round corners.</summary>
    /// <param name="blur">The standard deviation of the blur, in UI units. The shadow is visible up to about twice as far outside the rectangle.</param>
    public static void Shadow(this SKCanvas canvas, SKRect rect, float radius, float drop, float blur, float strength)
    {
        using var paint = Soft(blur, strength);
        rect.Offset(0, drop);
        canvas.DrawRoundRect(rect, radius, radius, paint);
    }

    public static void Shadow(this SKCanvas canvas, SKPath path, float drop, float blur, float strength)
    {
        using var paint = Soft(blur, strength);
        canvas.Save();
        canvas.Translate(0, drop);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }

    /// <summary>Draws a toy block: a face with a light upper edge, and the darker lip below it.</summary>
    /// <param name="rect">The whole block, including its lip.</param>
    /// <param name="lip">The height of the lip.</param>
    /// <param name="edge">The height of the light edge.</param>
    public static void Block(this SKCanvas canvas, SKRect rect, float radius, Tone tone, float lip, float edge)
    {
        canvas.Fill(rect, radius, tone.Lip);
        canvas.Face(rect with { Bottom = rect.Bottom - lip }, radius, tone.Face, tone.Light, edge);
    }

    /// <summary>Draws the face of a toy block. Its upper edge has the light colour.</summary>
    public static void Face(this SKCanvas canvas, SKRect rect, float radius, Color face, Color light, float edge)
    {
        canvas.Fill(rect, radius, light);
        using var shape = new SKRoundRect(rect, radius);
        canvas.Save();
        canvas.ClipRoundRect(shape, SKClipOperation.Intersect, antialias: true);
        canvas.Fill(new SKRect(rect.Left, rect.Top + edge, rect.Right, rect.Bottom + edge), radius, face);
        canvas.Restore();
    }

    /// <summary>Fills a rectangle with a gradient, from the first colour at the top to the last one at the bottom.</summary>
    public static void Blend(this SKCanvas canvas, SKRect rect, params ReadOnlySpan<Color> colors)
    {
        var stops = new SKColor[colors.Length];
        for (int i = 0; i < stops.Length; i++)
            stops[i] = colors[i].ToSkia();
        using var shade = SKShader.CreateLinearGradient(new(0, rect.Top), new(0, rect.Bottom), stops, null, SKShaderTileMode.Clamp);
        using var paint = new SKPaint { Shader = shade };
        canvas.DrawRect(rect, paint);
    }

    public static SKPath Polygon(params ReadOnlySpan<SKPoint> corners)
    {
        using var path = new SKPathBuilder();
        path.AddPoly(corners.ToArray(), close: true);
        return path.Detach();
    }

    /// <summary>Draws the head of a nail in a wooden board.</summary>
    public static void DrawNail(this SKCanvas canvas, float x, float y)
    {
        canvas.Fill(SKRect.Create(x - 4, y - 3, 8, 8), 4, Palette.Sign.Lip.Fade(.6f));
        canvas.Fill(SKRect.Create(x - 3.5f, y - 4, 7, 7), 3.5f, Palette.Wood.Light);
    }

    public static SKRect Shrink(this SKRect rect, float by) => new(rect.Left + by, rect.Top + by, rect.Right - by, rect.Bottom - by);

    public static SKPaint Paint(Color color) => new() { Color = color.ToSkia(), IsAntialias = true };

    /// <summary>Returns a pen for lines with round ends.</summary>
    public static SKPaint Pen(Color color, float width) => new()
    {
        Color = color.ToSkia(),
        IsAntialias = true,
        Style = SKPaintStyle.Stroke,
        StrokeWidth = width,
        StrokeCap = SKStrokeCap.Round,
        StrokeJoin = SKStrokeJoin.Round,
    };

    public static SKColor ToSkia(this Color color) => new(Channel(color.R), Channel(color.G), Channel(color.B), Channel(color.A));

    static byte Channel(float value) => (byte)(Math.Clamp(value, 0, 1) * 255 + .5f);

    static SKPaint Soft(float blur, float strength)
    {
        var paint = Paint(Palette.Shadow.Fade(strength));
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        return paint;
    }
}
