namespace Engine;

/// <summary>Pictures made at run time, side by side on few textures, so that neighbours on a canvas become one draw.</summary>
public sealed class SpriteAtlas(string name = "") : IDisposable
{
    const int PageSize = 1024;

    readonly List<AtlasPage> _pages = [];

    internal int PageCount => _pages.Count;

    /// <summary>Adds a picture: four bytes per pixel, straight alpha, bottom row first, as in <see cref="Bitmap"/>.</summary>
    /// <param name="width">In pixels.</param>
    /// <param name="height">In pixels.</param>
    /// <param name="rgba">Its pixels.</param>
    /// <param name="border">Edges that keep their size in a nine-slice image, in pixels.</param>
    public Sprite Add(int width, int height, ReadOnlySpan<byte> rgba, Edges border = default)
    {
        var (texture, x, y) = Place(width, height);
        texture.Write(x, y, width, height, rgba);
        return new Sprite(texture, new RectF(x, y, width, height)) { Name = name, Border = border };
    }

    /// <summary>Its sprites are gone with it.</summary>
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
        // What is larger than a page gets one of its own.
        int pageWidth = Math.Max(PageSize, width + 1), pageHeight = Math.Max(PageSize, (height + 8) / 8 * 8);
        var added = new AtlasPage(new AtlasTexture(pageWidth, pageHeight, alphaOnly: false) { Name = $"{name} {_pages.Count + 1}" });
        _pages.Add(added);
        added.TryPlace(width, height, out var place);
        return (added.Texture, place.X, place.Y);
    }
}
