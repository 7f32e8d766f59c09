/*
 * Cuts single pictures out of two existing atlases and writes them again in the forms that are
 * needed outside the bundles. Run gets a dictionary of PNG files by sprite name, and uses the same
 * one for the loading atlas and the program's icon. One Cut method opens an atlas and its pages,
 * and calls the other for each wanted sprite.
 */
using Corvane.Bake.Icons;
using Engine.Formats;
using SkiaSharp;

namespace Corvane.Bake.Screens;

/// <summary>Creates the atlas of the loading screen, the program's icon (a barn) and the icon of its notifications (a lantern).</summary>
/// <remarks>The loading screen needs an atlas outside the bundles, because bundles may be replaced while it is visible.</remarks>
sealed class LoadingArtStep : IBakeStep
{
    /// <summary>
    /// The sprite's own size isn't consulted when cutting, so every picture used here must fill a
    /// square of this many pixels.
    /// </summary>
    const int Side = 256;

    /// <summary>
    /// Run also takes farmBarn from these pictures for the program's icon, so removing it would
    /// make that lookup throw.
    /// </summary>
    static readonly string[] Names =
    [
        "appleTree", "farmBarn", "cherryTree", "bakery", "farmHouse2", "feedMill", "lemonTree",
        "kiteTree", "oldWell", "hydroplane1", "picnicTable", "lemonTreeGrowing1",
    ];

    public string Name => "loading screen";
    public IReadOnlyList<string> Code => ["tools/bake/Screens"];
    public IReadOnlyList<string> Inputs => ["tools/bake/Models", "tools/bake/Icons", "content/icons"];

    public void Run(StepOutput output)
    {
        var pictures = Cut(output, "pictures", [.. Names]);
        var copies = Names.Select(name => ("loading-" + name, Side, pictures[name]));
        output.Write("loading" + AtlasFile.Ending, stream => AtlasFile.Write(stream, AtlasMaker.Make(output, copies)));
        output.Write("corvane.ico", ProgramIcon.Make(pictures["farmBarn"]));
        output.Write("def.png", Cut(output, "icons", ["storyPoints"])["storyPoints"]);
    }

    static Dictionary<string, byte[]> Cut(StepOutput output, string name, HashSet<string> wanted)
    {
        var atlas = AtlasFile.Read(new MemoryStream(output.ReadArt(name + AtlasFile.Ending)));
        SKImage[] pages = [.. atlas.Pages.Select(SKImage.FromEncodedData)];
        var pictures = atlas.Sprites.Where(sprite => wanted.Contains(sprite.Name)).ToDictionary(sprite => sprite.Name, sprite => Cut(pages, sprite));
        // ToDictionary has already encoded all wanted sprites. A lazy sequence would still need
        // the pages here.
        Array.ForEach(pages, page => page.Dispose());
        return pictures;
    }

    static byte[] Cut(SKImage[] pages, AtlasSprite sprite)
    {
        var page = pages[sprite.Page];
        // Sprites count Y from the bottom of the page, but Skia from the top. On a page 1024 high,
        // Y 256 gives 1024 - 256 - 256 = 512.
        var (x, top) = ((int)sprite.Pixels.X, page.Height - (int)sprite.Pixels.Y - Side);
        using var picture = page.Subset(new SKRectI(x, top, x + Side, top + Side));
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
