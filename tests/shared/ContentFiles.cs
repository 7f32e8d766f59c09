using System.Runtime.CompilerServices;

namespace Corvane.Tests;

/// <summary>The project's content files, which all tests use.</summary>
static class ContentFiles
{
    static readonly Dictionary<string, PackNode> ByName = Directory.GetFiles(Folder(), "*.json").Order(StringComparer.Ordinal)
        .ToDictionary(path => Path.GetFileName(path), path => PackText.Read(new(Path.GetFileName(path), File.ReadAllBytes(path))));

    public static readonly PackIds Ids = PackIds.Read(ByName["ids.json"]);

    public static readonly IReadOnlyList<PackNode> Files = [.. ByName.Values.Where(file => file.File != "ids.json")];

    /// <summary>The records of all content files. All tests share them, so no test may change them.</summary>
    public static readonly PackSet Set = PackReader.Read(Files, Ids);

    public static T Get<T>(string name) where T : GameItemBase => Set.Items.OfType<T>().Single(item => item.name == name);

    static string Folder([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../content");
}
