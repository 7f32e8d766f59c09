using SkiaSharp;

namespace Engine;

/// <summary>Draws glyphs and caches their pictures. Each size, outline and subpixel offset of a glyph has its own picture.</summary>
internal sealed class GlyphAtlas : IDisposable
{
    const int PageSize = 1024, MostPages = 8;

    /// <summary>The largest font size for which glyphs are drawn, in pixels. Larger text uses the same pictures, enlarged.</summary>
    public const float LargestSize = 320;

    readonly Dictionary<GlyphKey, GlyphCell> _cells = [];
    readonly List<AtlasPage> _pages = [];

    /// <summary>A number that changes when all glyphs were deleted, so that labels must be rebuilt.</summary>
    public int Version { get; private set; }

    public GlyphCell Get(in GlyphKey key)
    {
        if (!_cells.TryGetValue(key, out var cell))
            _cells[key] = cell = Draw(key);
        return cell;
    }

    /// <summary>Deletes all glyphs if there are too many. Called before labels are rebuilt, because these need their glyphs until the frame is drawn.</summary>
    /// <returns>Whether labels must be rebuilt.</returns>
    public bool Trim()
    {
        if (_pages.Count <= MostPages)
            return false;
        Dispose();
        return true;
    }

    public void Dispose()
    {
        foreach (var page in _pages)
            page.Texture.Dispose();
        _pages.Clear();
        _cells.Clear();
        Version++;
    }

    GlyphCell Draw(in GlyphKey key)
    {
        using var font = new SKFont(key.Face.Typeface, key.Size) { Subpixel = true, Edging = SKFontEdging.Antialias, Hinting = SKFontHinting.Slight };
        using var path = font.GetGlyphPath(key.Glyph);
        if (path == null || path.IsEmpty)
            return default;
        float grow = key.Outline + (key.Thicken ? key.Size / 40 : 0);
        var bounds = path.Bounds;
        // Smooth edges need one more pixel on each side. The right side gets another one, because the glyph may be shifted to the right by a part of a pixel.
        int x = (int)MathF.Floor(bounds.Left - grow) - 1, y = (int)MathF.Floor(bounds.Top - grow) - 1;
        int width = (int)MathF.Ceiling(bounds.Right + grow + 1) + 1 - x, height = (int)MathF.Ceiling(bounds.Bottom + grow) + 1 - y;

        using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
        bitmap.Erase(SKColors.Transparent);
        using (var canvas = new SKCanvas(bitmap))
        using (var paint = new SKPaint { IsAntialias = true, Color = SKColors.White, StrokeWidth = grow * 2, StrokeJoin = SKStrokeJoin.Round })
        {
            paint.Style = grow > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
            // Flipped, because textures begin with the bottom row.
            canvas.Translate(0, height);
            canvas.Scale(1, -1);
            canvas.Translate(key.Shift - x, -y);
            canvas.DrawPath(path, paint);
        }
        var (page, at) = Place(width, height);
        page.Write(at.X, at.Y, width, height, Rows(bitmap));
        const float Pixel = 1f / PageSize;
        return new(page, new(at.X * Pixel, at.Y * Pixel, width * Pixel, height * Pixel), new(x, -y - height, width, height));
    }

    static ReadOnlySpan<byte> Rows(SKBitmap bitmap)
    {
        if (bitmap.RowBytes == bitmap.Width)
            return bitmap.GetPixelSpan();
        var rows = new byte[bitmap.Width * bitmap.Height];
        for (int y = 0; y < bitmap.Height; y++)
            bitmap.GetPixelSpan().Slice(y * bitmap.RowBytes, bitmap.Width).CopyTo(rows.AsSpan(y * bitmap.Width));
        return rows;
    }

    (AtlasTexture Page, (int X, int Y)) Place(int width, int height)
    {
        foreach (var page in _pages)
            if (page.TryPlace(width, height, out var found))
                return (page.Texture, found);
        var added = new AtlasPage(new AtlasTexture(PageSize, PageSize, alphaOnly: true) { Name = $"Glyphs {_pages.Count + 1}" });
        _pages.Add(added);
        if (!added.TryPlace(width, height, out var position))
            throw new InvalidOperationException($"A glyph of {width} by {height} pixels is larger than a page of the atlas.");
        return (added.Texture, position);
    }
}

/// <summary>Identifies the picture of a glyph.</summary>
/// <param name="Size">The font size in pixels.</param>
/// <param name="Shift">The horizontal offset from a whole pixel, in steps of a quarter. Keeps the letters of small text evenly spaced.</param>
/// <param name="Outline">The width of the outline, in pixels.</param>
internal readonly record struct GlyphKey(FontFace Face, ushort Glyph, float Size, float Shift, float Outline, bool Thicken);

/// <summary>The picture of a glyph in the atlas.</summary>
/// <param name="Texture">The page of the atlas, or null for invisible glyphs such as spaces.</param>
/// <param name="Part">The part of the texture, as fractions of its size.</param>
/// <param name="Bounds">The rectangle to draw, in pixels relative to the start of the glyph on the baseline. The y axis points up.</param>
internal readonly record struct GlyphCell(Texture? Texture, RectF Part, RectF Bounds);
