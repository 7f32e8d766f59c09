namespace Engine;

/// <summary>One file of a pack.</summary>
/// <param name="Pack">Where others that it refers to are found.</param>
/// <param name="Path">With its ending.</param>
/// <param name="Name">Without: what the asset is called when the file holds one.</param>
public sealed record AssetFile(AssetPack Pack, string Path, string Name)
{
    public Stream Open() => Pack.Source.Open(Path);

    /// <summary>The path of another file in the same folder.</summary>
    public string Beside(string name) => Path[..(Path.LastIndexOf('/') + 1)] + name;
}
