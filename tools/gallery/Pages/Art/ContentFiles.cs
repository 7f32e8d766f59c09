using Engine.Formats;

namespace Corvane.Gallery;

/// <summary>Lists the names of the models, sounds and sprites that the content build has created.</summary>
static class ContentFiles
{
    public static IReadOnlyList<string> Models => Names(ModelFile.Ending);
    public static IReadOnlyList<string> Sounds => Names(SoundFile.Ending);

    public static IReadOnlyList<string> Sprites(string atlas) => Read(files =>
    {
        string name = atlas + AtlasFile.Ending;
        using var stream = files.First(source => source.Names.Contains(name)).Open(name);
        return AtlasFile.ReadNames(stream);
    });

    static IReadOnlyList<string> Names(string ending) => Read(files =>
        (string[])[.. files.SelectMany(source => source.Names)
            .Where(name => name.EndsWith(ending))
            .Select(name => name[..^ending.Length])
            .Order(StringComparer.Ordinal)]);

    /// <summary>Reads asset names from the content folder and from the bundles in it.</summary>
    static IReadOnlyList<string> Read(Func<IReadOnlyList<IAssetSource>, IReadOnlyList<string>> read)
    {
        string folder = App.Assets.ContentPath!;
        BundleFile[] bundles = [.. Directory.EnumerateFiles(folder, "*.resource", SearchOption.AllDirectories).Select(path => new BundleFile(path))];
        try
        {
            return read([new FolderSource(folder), .. bundles]);
        }
        finally
        {
            Array.ForEach(bundles, bundle => bundle.Dispose());
        }
    }
}
