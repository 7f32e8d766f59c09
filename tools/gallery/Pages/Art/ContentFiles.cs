using Engine.Formats;

namespace Corvane.Gallery;

/// <summary>What the content build made, by name.</summary>
static class ContentFiles
{
    static string Folder => ContentFolder.Find(new AppOptions { Title = "", DataFolder = "" }.ContentFolder);

    public static IReadOnlyList<string> Models => Names(ModelFile.Ending);
    public static IReadOnlyList<string> Sounds => Names(SoundFile.Ending);

    public static IReadOnlyList<string> Sprites(string atlas)
    {
        using var stream = File.OpenRead(Path.Combine(Folder, atlas + AtlasFile.Ending));
        return AtlasFile.ReadNames(stream);
    }

    static string[] Names(string ending) =>
        [.. Directory.EnumerateFiles(Folder, "*" + ending).Select(path => Path.GetFileNameWithoutExtension(path)).Order(StringComparer.Ordinal)];
}
