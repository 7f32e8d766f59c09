using Engine.Formats;

namespace Engine;

sealed class AtlasFormat() : AssetFormat(AtlasFile.Ending, typeof(Sprite))
{
    public override IEnumerable<string> NamesIn(AssetFile file)
    {
        using var stream = file.Open();
        return AtlasFile.ReadNames(stream);
    }

    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        var atlas = AtlasFile.Read(stream);
        var pages = new Bitmap[atlas.Pages.Count];
        Parallel.For(0, pages.Length, i => pages[i] = PictureFormat.Decode(atlas.Pages[i], $"{file.Name} {i + 1}"));
        var sprites = atlas.Sprites.Select(sprite => new Sprite(pages[sprite.Page], sprite.Pixels)
        {
            Name = sprite.Name,
            Pivot = sprite.Pivot,
            Border = sprite.Border,
            PixelsPerUnit = sprite.PixelsPerUnit,
        });
        return [.. pages, .. sprites];
    }
}
