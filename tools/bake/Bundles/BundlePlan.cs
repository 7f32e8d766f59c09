using Engine.Formats;

namespace Corvane.Bake.Bundles;

/// <summary>Which files of the content go into bundles, and into which. All others lie openly beside the game.</summary>
static class BundlePlan
{
    /// <summary>The first that fits counts. Preloaded bundles are there before anybody asks: pictures are wanted at once.</summary>
    static readonly (string Start, string Ending, string Alias)[] Rules =
    [
        // The signs of buttons and the loading screen belong to the program, as the fonts do.
        ("glyphs", AtlasFile.Ending, ""),
        ("loading", AtlasFile.Ending, ""),
        ("icons", AtlasFile.Ending, "icons"),
        ("figure-", AtlasFile.Ending, "figures"),
        ("tale-", AtlasFile.Ending, "tales"),
        ("wild", AtlasFile.Ending, "world"),
        ("", AtlasFile.Ending, "buildings"),
        ("", ModelFile.Ending, "world"),
        ("", ".material.json", "world"),
        ("", ".glsl", "world"),
        ("tune-", SoundFile.Ending, "tunes"),
        ("", SoundFile.Ending, "sounds"),
        ("", GamePack.FileExtension, "config"),
        ("", ".data.json", "data"),
        ("", ManifestFile.Ending, "data"),
    ];

    static readonly string[] Preloaded = ["icons", "buildings", "config", "data"];

    public static bool IsBundled(string file) => AliasOf(file).Length > 0;

    public static bool IsPreloaded(string alias) => Preloaded.Contains(alias);

    /// <summary>Divides the files. A name can mean several things, such as a cow's picture, shape and voice; but the game finds the bundle by the name, so they all lie in one.</summary>
    /// <param name="files">Each with what its assets are called.</param>
    public static ILookup<string, string> Divide(IEnumerable<(string File, IReadOnlyList<string> Names)> files)
    {
        var owners = new Dictionary<string, string>();
        // Atlases first: they hold many names and can't be divided.
        return files.OrderBy(file => !file.File.EndsWith(AtlasFile.Ending)).ThenBy(file => file.File, StringComparer.Ordinal).ToList().ToLookup(file =>
        {
            string alias = file.Names.Select(name => owners.GetValueOrDefault(name)).FirstOrDefault(owner => owner != null) ?? AliasOf(file.File);
            foreach (string name in file.Names)
                if (!owners.TryAdd(name, alias) && owners[name] != alias)
                    throw new InvalidDataException($"The name '{name}' stands in the bundles {owners[name]} and {alias}.");
            return alias;
        }, file => file.File);
    }

    static string AliasOf(string file) => Rules.FirstOrDefault(rule => file.StartsWith(rule.Start, StringComparison.Ordinal) && file.EndsWith(rule.Ending)).Alias ?? "";
}
