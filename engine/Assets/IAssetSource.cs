namespace Engine;

/// <summary>Provides the files of a pack, for example from a folder or a bundle. Any thread may call its members.</summary>
public interface IAssetSource
{
    /// <summary>The paths of all files, with slashes and extensions, such as <c>crops/wheat.model</c>.</summary>
    IEnumerable<string> Names { get; }
    Stream Open(string name);
}
