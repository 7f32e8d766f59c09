using System.Runtime.CompilerServices;

namespace Corvane.Tests;

/// <summary>The content files of the project, with which all tests run.</summary>
static class ContentFiles
{
    static readonly Dictionary<string, PackNode> ByName = Directory.GetFiles(Folder(), "*.json").Order(StringComparer.Ordinal)
        .ToDictionary(path => Path.GetFileName(path), path => PackText.Read(new(Path.GetFileName(path), File.ReadAllBytes(path))));

    public static readonly PackIds Ids = PackIds.Read(ByName["ids.json"]);

    public static readonly IReadOnlyList<PackNode> Files = [.. ByName.Values.Where(file => file.File != "ids.json")];

    /// <summary>The one set that is loaded. Tests must not change its items.</summary>
    public static readonly PackSet Set = PackReader.Read(Files, Ids);

    public static T Get<T>(string name) where T : GameItemBase => Set.Items.OfType<T>().Single(item => item.name == name);

    static string Folder([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../content");
}
