using Engine.Formats;

namespace Corvane.Bake.Bundles;

/// <summary>Decides which file goes into which bundle. Files that aren't bundled stay separate in the game's content folder.</summary>
static class BundlePlan
{
    /// <summary>The bundle (<c>Alias</c>) for files whose names have this start and ending.</summary>
    /// <remarks>The first match applies. Files with an empty alias aren't bundled.</remarks>
    static readonly (string Start, string Ending, string Alias)[] Rules =
    [
        // These symbols and pictures stay outside the bundles, because the loading screen and messages need them while bundles are replaced.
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

    /// <summary>The bundles that are loaded when the game starts, because their assets must be available immediately.</summary>
    static readonly string[] Preloaded = ["icons", "buildings", "config", "data"];

    public static bool IsBundled(string file) => AliasOf(file).Length > 0;

    public static bool IsPreloaded(string alias) => Preloaded.Contains(alias);

    /// <summary>Assigns the files to bundles. Files with the same asset name share a bundle, because the game finds bundles by asset name.</summary>
    /// <param name="files">The files, each with the names of its assets.</param>
    /// <returns>The files of each bundle.</returns>
    public static ILookup<string, string> Divide(IEnumerable<(string File, IReadOnlyList<string> Names)> files)
    {
        var owners = new Dictionary<string, string>();
        // Atlases come first, so that a file with the same name as a sprite joins the bundle of the sprite's atlas.
        return files.OrderBy(file => !file.File.EndsWith(AtlasFile.Ending)).ThenBy(file => file.File, StringComparer.Ordinal).ToList().ToLookup(file =>
        {
            string alias = file.Names.Select(name => owners.GetValueOrDefault(name)).FirstOrDefault(owner => owner != null) ?? AliasOf(file.File);
            foreach (string name in file.Names)
                if (!owners.TryAdd(name, alias) && owners[name] != alias)
                    throw new InvalidDataException($"The asset name '{name}' is in two bundles: {owners[name]} and {alias}.");
            return alias;
        }, file => file.File);
    }

    static string AliasOf(string file) =>
        Rules.FirstOrDefault(rule => file.StartsWith(rule.Start, StringComparison.Ordinal) && file.EndsWith(rule.Ending)).Alias ?? "";
}
