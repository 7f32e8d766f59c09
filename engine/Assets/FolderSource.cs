/*
 * Names lists the folder anew on each enumeration, as relative paths with forward slashes in
 * ordinal order; Open combines such a name with the folder.
 */
namespace Engine;

/// <summary>Provides all files in a folder and its subfolders.</summary>
public sealed class FolderSource(string path) : IAssetSource
{
    public IEnumerable<string> Names => Directory.EnumerateFiles(path, "*", SearchOption.AllDirectories)
        .Select(file => Path.GetRelativePath(path, file).Replace(Path.DirectorySeparatorChar, '/'))
        .Order(StringComparer.Ordinal);

    public Stream Open(string name) => SafeFile.WhenFree(() => File.OpenRead(Path.Combine(path, name)));
}
