namespace Engine;

/// <summary>Packs pictures that are created at run time into a few textures, so that successive images on a canvas need only one draw call.</summary>
public sealed class SpriteAtlas(string name = "") : IDisposable
{
    const int PageSize = 1024;

    readonly List<AtlasPage> _pages = [];

    internal int PageCount => _pages.Count;

    /// <summary>Copies a picture into the atlas and returns it as a sprite.</summary>
    /// <param name="width">The width in pixels.</param>
    /// <param name="height">The height in pixels.</param>
    /// <param name="rgba">Four bytes per pixel, with straight alpha and the bottom row first, as in <see cref="Bitmap"/>.</param>
    /// <param name="border">The edges that keep their size in a nine-slice image, in pixels.</param>
    public Sprite Add(int width, int height, ReadOnlySpan<byte> rgba, Edges border = default)
    {
        var (texture, x, y) = Place(width, height);
        texture.Write(x, y, width, height, rgba);
        return new Sprite(texture, new RectF(x, y, width, height)) { Name = name, Border = border };
    }

    /// <summary>Frees the textures. The atlas's sprites can't be used after that.</summary>
    public void Dispose()
    {
        foreach (var page in _pages)
            page.Texture.Dispose();
        _pages.Clear();
    }

    (AtlasTexture Texture, int X, int Y) Place(int width, int height)
    {
        foreach (var page in _pages)
            if (page.TryPlace(width, height, out var found))
                return (page.Texture, found.X, found.Y);
        // A picture larger than a page gets its own page.
        int pageWidth = Math.Max(PageSize, width + 1), pageHeight = Math.Max(PageSize, (height + 8) / 8 * 8);
        var added = new AtlasPage(new AtlasTexture(pageWidth, pageHeight, alphaOnly: false) { Name = $"{name} {_pages.Count + 1}" });
        _pages.Add(added);
        added.TryPlace(width, height, out var position);
        return (added.Texture, position.X, position.Y);
    }
}
