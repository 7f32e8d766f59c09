using Corvane.Bake.Icons;
using Engine.Formats;
using SkiaSharp;

namespace Corvane.Bake.Screens;

/// <summary>Copies what the loading screen shows into an atlas of the program's own: bundles may be exchanged while the screen is up. The barn also becomes the program's icon.</summary>
sealed class LoadingArtStep : IBakeStep
{
    const int Side = 256;

    static readonly string[] Names =
    [
        "appleTree", "farmBarn", "cherryTree", "bakery", "farmHouse2", "feedMill", "lemonTree",
        "kiteTree", "oldWell", "hydroplane1", "picnicTable", "lemonTreeGrowing1",
    ];

    public string Name => "loading screen";
    public IReadOnlyList<string> Code => ["tools/bake/Screens"];
    public IReadOnlyList<string> Inputs => ["tools/bake/Models"];

    public void Run(StepOutput output)
    {
        var pictures = AtlasFile.Read(new MemoryStream(output.ReadArt("pictures" + AtlasFile.Ending)));
        SKImage[] pages = [.. pictures.Pages.Select(SKImage.FromEncodedData)];
        var copies = Names.Select(name => ("loading-" + name, Side, Cut(pages, pictures.Sprites.First(sprite => sprite.Name == name))));
        output.Write("loading" + AtlasFile.Ending, stream => AtlasFile.Write(stream, AtlasMaker.Make(output, copies)));
        output.Write("corvane.ico", ProgramIcon.Make(Cut(pages, pictures.Sprites.First(sprite => sprite.Name == "farmBarn"))));
        Array.ForEach(pages, page => page.Dispose());
    }

    static byte[] Cut(SKImage[] pages, AtlasSprite sprite)
    {
        var page = pages[sprite.Page];
        var (x, top) = ((int)sprite.Pixels.X, page.Height - (int)sprite.Pixels.Y - Side);
        using var picture = page.Subset(new SKRectI(x, top, x + Side, top + Side));
        using var png = picture.Encode(SKEncodedImageFormat.Png, 100);
        return png.ToArray();
    }
}
