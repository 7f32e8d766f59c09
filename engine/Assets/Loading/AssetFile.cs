namespace Engine;

/// <summary>One file of a pack.</summary>
/// <param name="Pack">The pack that contains the file and the files to which it refers.</param>
/// <param name="Path">The path in the pack, with the extension.</param>
/// <param name="Name">The path without the extension. If the file contains a single asset, this is also the asset's name.</param>
public sealed record AssetFile(AssetPack Pack, string Path, string Name)
{
    public Stream Open() => Pack.Source.Open(Path);

    /// <summary>Returns the path of another file in the same folder.</summary>
    public string GetSiblingPath(string name) => Path[..(Path.LastIndexOf('/') + 1)] + name;
}
