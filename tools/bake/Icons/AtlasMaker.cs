using System.Security.Cryptography;
using Engine.Formats;
using SkiaSharp;

namespace Corvane.Bake.Icons;

/// <summary>Arranges square pictures on the pages of an atlas.</summary>
/// <remarks>
/// All side lengths are powers of two, and each picture's position is a multiple of its side length.
/// Therefore the smaller mip levels never mix neighbouring pictures.
/// </remarks>
static class AtlasMaker
{
    const int PageSize = 2048;

    /// <summary>Creates an atlas.</summary>
    /// <param name="output">Caches the finished pages, so that only pages with changed pictures are drawn again.</param>
    /// <param name="pictures">The pictures, with their side lengths in pixels.</param>
    public static AtlasData Make(StepOutput output, IEnumerable<(string Name, int Side, byte[] Png)> pictures)
    {
        var sprites = new List<AtlasSprite>();
        var entries = new List<(int Page, int X, int Y, byte[] Png)>();
        // The largest pictures come first, so that all of them fit together without gaps.
        int filled = 0;
        foreach (var (name, side, png) in pictures.OrderByDescending(picture => picture.Side).ThenBy(picture => picture.Name, StringComparer.Ordinal))
        {
            var (page, x, y) = Place(filled);
            filled += side * side;
            entries.Add((page, x, y, png));
            sprites.Add(new(name, page, new(x, PageSize - y - side, side, side), new(.5f), default));
        }
        var pages = new byte[entries.Count == 0 ? 0 : entries[^1].Page + 1][];
        Parallel.For(0, pages.Length, page =>
        {
            var own = entries.Where(entry => entry.Page == page).ToList();
            string content = string.Join(' ', own.Select(entry => $"{entry.X} {entry.Y} {Convert.ToHexString(SHA256.HashData(entry.Png))}"));
            pages[page] = output.Cached(content, () => Paint(own));
        });
        return new(pages, sprites);
    }

    /// <summary>Returns the next free position on a Z-order curve, which fills each square before it moves on to the next.</summary>
    /// <param name="filled">The number of pixels that are already filled.</param>
    static (int Page, int X, int Y) Place(int filled)
    {
        int x = 0, y = 0, rest = filled % (PageSize * PageSize);
        for (int bit = 0; bit < 11; bit++)
        {
            x |= (rest >> bit * 2 & 1) << bit;
            y |= (rest >> bit * 2 + 1 & 1) << bit;
        }
        return (filled / (PageSize * PageSize), x, y);
    }

    static byte[] Paint(IEnumerable<(int Page, int X, int Y, byte[] Png)> entries)
    {
        using var surface = SKSurface.Create(new SKImageInfo(PageSize, PageSize, SKColorType.Rgba8888, SKAlphaType.Premul));
        foreach (var (_, x, y, png) in entries)
        {
            using var image = SKImage.FromEncodedData(png);
            surface.Canvas.DrawImage(image, x, y, SKSamplingOptions.Default);
        }
        using var pixels = surface.PeekPixels();
        using var data = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 5))!;
        return data.ToArray();
    }
}
