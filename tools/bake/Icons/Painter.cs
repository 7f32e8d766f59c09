using SkiaSharp;
using Svg.Skia;

namespace Corvane.Bake.Icons;

/// <summary>Renders icons from SVG drawings and pictures.</summary>
static class Painter
{
    /// <summary>The width of the white rim, in 128ths of the icon's side length.</summary>
    const float RimWidth = 2.8f;

    /// <summary>Renders an icon with a white rim and a soft shadow. All icons have this style, whether they show emoji, drawings or models.</summary>
    public static SKImage Sticker(IReadOnlyList<Layer> layers, int pixels)
    {
        using var surface = NewSurface(pixels);
        float unit = pixels / 128f;
        surface.Canvas.Scale(unit);
        // Leave space for the rim, and some more at the bottom for the shadow.
        surface.Canvas.Translate(7, 5);
        surface.Canvas.Scale(114 / 128f);
        foreach (var layer in layers)
            Draw(surface.Canvas, layer);
        using var drawing = surface.Snapshot();
        return AddRim(drawing, pixels);
    }

    /// <summary>Adds the white rim and the shadow of icons to a finished picture.</summary>
    public static SKImage Sticker(SKImage picture, int pixels)
    {
        using var surface = NewSurface(pixels);
        float unit = pixels / 128f;
        surface.Canvas.DrawImage(picture, SKRect.Create(5 * unit, 4 * unit, 118 * unit, 118 * unit), new SKSamplingOptions(SKCubicResampler.Mitchell));
        using var placed = surface.Snapshot();
        return AddRim(placed, pixels);
    }

    static SKImage AddRim(SKImage drawing, int pixels)
    {
        float unit = pixels / 128f;
        // The rim is a white, blurred copy of the drawing, made opaque almost to its outer edge. Dilating the drawing would make its corners square.
        const float solid = 16, faint = .8f;
        using var white = SKColorFilter.CreateColorMatrix([0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, solid, -faint]);
        using var wider = SKImageFilter.CreateBlur(RimWidth * unit / 1.5f, RimWidth * unit / 1.5f);
        using var rim = SKImageFilter.CreateColorFilter(white, wider);
        using var both = SKImageFilter.CreateMerge(rim, null);
        using var shadow = SKImageFilter.CreateDropShadow(0, 2.75f * unit, 2 * unit, 2 * unit, new SKColor(0x58502808), both);
        using var paint = new SKPaint { ImageFilter = shadow };
        using var surface = NewSurface(pixels);
        surface.Canvas.DrawImage(drawing, 0, 0, SKSamplingOptions.Default, paint);
        return surface.Snapshot();
    }

    /// <summary>Renders a symbol in white, so that the game can tint it.</summary>
    /// <param name="pixels">The side length of the picture.</param>
    /// <param name="bolder">How much wider the lines become on each side, in 128ths of the side length.</param>
    public static SKImage Glyph(string svg, int pixels, float bolder)
    {
        using var surface = NewSurface(pixels);
        float unit = pixels / 128f;
        using var wider = SKImageFilter.CreateDilate(bolder * unit, bolder * unit);
        using var paint = new SKPaint { ImageFilter = bolder > 0 ? wider : null };
        surface.Canvas.SaveLayer(paint);
        surface.Canvas.Scale(unit);
        Draw(surface.Canvas, new(svg.Replace("currentColor", "#fff"), 8, 8, 112));
        surface.Canvas.Restore();
        return surface.Snapshot();
    }

    static void Draw(SKCanvas canvas, Layer layer)
    {
        using var svg = new SKSvg();
        var picture = svg.FromSvg(layer.Svg) ?? throw new InvalidDataException("This SVG can't be drawn.");
        canvas.Save();
        canvas.Translate(layer.X, layer.Y);
        canvas.Scale(layer.Size / 128);
        canvas.DrawPicture(picture);
        canvas.Restore();
    }

    static SKSurface NewSurface(int pixels) => SKSurface.Create(new SKImageInfo(pixels, pixels, SKColorType.Rgba8888, SKAlphaType.Premul));
}
