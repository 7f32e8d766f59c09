namespace Engine;

/// <summary>Provides the files of a pack, for example from a folder or a bundle. Its members are called on worker threads.</summary>
public interface IAssetSource
{
    /// <summary>The paths of all files, with slashes and extensions, such as <c>crops/wheat.model</c>.</summary>
    IEnumerable<string> Names { get; }
    Stream Open(string name);
}
