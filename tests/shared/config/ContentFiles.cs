/*
 * Parses the JSON files of the content folder and combines them into one PackSet. The file
 * ids.json is taken out first, as it supplies the numbers for reading the others.
 */
using System.Runtime.CompilerServices;

namespace Corvane.Tests;

/// <summary>The content files of the project.</summary>
static class ContentFiles
{
    /// <exception cref="PackException">Names every mistake.</exception>
    public static PackSet Read(out PackIds ids)
    {
        var files = Directory.GetFiles(Folder(), "*.json").Order(StringComparer.Ordinal)
            .ToDictionary(path => Path.GetFileName(path), path => PackText.Read(new(Path.GetFileName(path), File.ReadAllBytes(path))));
        files.Remove("ids.json", out var numbers);
        ids = PackIds.Read(numbers!);
        return PackReader.Read(files.Values, ids);
    }

    /// <summary>
    /// The compiler fills in this source file's path, so the folder is found whatever the working
    /// directory is. Call it without an argument.
    /// </summary>
    static string Folder([CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, "../../../content");
}
