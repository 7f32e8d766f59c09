namespace Engine;

/// <summary>A folder, a bundle, a download. Called from workers.</summary>
public interface IAssetSource
{
    /// <summary>Its files, with slashes and endings: <c>crops/wheat.model</c>.</summary>
    IEnumerable<string> Names { get; }
    Stream Open(string name);
}
