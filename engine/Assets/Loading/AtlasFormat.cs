/*
 * Turns an atlas file into its page pictures, the sprites that show parts of them, and one atlas
 * that holds the sprites.
 */
using Engine.Formats;

namespace Engine;

sealed class AtlasFormat() : AssetFormat(AtlasFile.Ending, typeof(Sprite), typeof(Atlas))
{
    public override IEnumerable<string> NamesIn(AssetFile file)
    {
        using var stream = file.Open();
        return [file.Name, .. AtlasFile.ReadNames(stream)];
    }

    protected override IReadOnlyList<Asset> Read(AssetFile file, Stream stream)
    {
        var atlas = AtlasFile.Read(stream);
        // Page numbers in names start at 1, so the first page of "ui/icons" is "ui/icons 1".
        var pages = atlas.Pages.Select((page, index) => AtlasPicture.Open(page, $"{file.Name} {index + 1}")).ToArray();
        Sprite[] sprites = [.. atlas.Sprites.Select(sprite => new Sprite(pages[sprite.Page], sprite.Pixels)
        {
            Name = sprite.Name,
            Pivot = sprite.Pivot,
            Border = sprite.Border,
            PixelsPerUnit = sprite.PixelsPerUnit,
        })];
        // The pages are returned too, because PackFile disposes only the assets in this list.
        return [new Atlas(sprites) { Name = file.Name }, .. pages, .. sprites];
    }
}
