namespace Corvane;

/// <summary>Finds assets by readable names such as <c>Singletons/SoundConfig</c>, instead of by guids.</summary>
/// <remarks>
/// The methods that load something do the same as those of <see cref="Bundler"/>. The parameter <c>assetFromCache</c> says whether to reuse the task of an
/// earlier load. Either way, an asset that is already loaded isn't loaded again.
/// </remarks>
public sealed class BundlerCatalog : AssetManifest
{
    readonly Dictionary<string, string> _guidsByName = [];

    /// <summary>The names and guids that the content build has stored. Each name is different.</summary>
    public NamedAssetReference[] references = [];

    public override void Initialize()
    {
        foreach (var reference in references)
            _guidsByName[reference.name] = reference.guid;
        Log.Info($"Initialize BundlerCatalog: {_guidsByName.Count} references");
    }

    /// <summary>Returns the guid of the asset with this name.</summary>
    /// <param name="throwKeyNotFound">Whether to throw if the name is unknown. Otherwise, an empty string is returned.</param>
    public string GetGuid(string name, bool throwKeyNotFound = true)
    {
        if (_guidsByName.TryGetValue(name, out string? guid))
            return guid;
        if (throwKeyNotFound)
            throw new KeyNotFoundException($"Object with name '{name}' does not exist in catalog {Name}");
        return "";
    }

    public Task<T?> Load<T>(string name, bool assetFromCache = true, LabeledLog? log = null) where T : Asset =>
        Bundler.Load<T>(GetGuid(name), assetFromCache, log);

    /// <summary>Loads all assets whose name begins with this folder. Subfolders are included.</summary>
    public Task<T?[]> LoadAllInFolder<T>(string folder, bool assetFromCache = true) where T : Asset
    {
        string start = folder.EndsWith('/') ? folder : folder + "/";
        return Bundler.LoadAll<T>(
            references.Where(reference => reference.name.StartsWith(start, StringComparison.Ordinal)).Select(reference => reference.guid),
            assetFromCache: assetFromCache);
    }

    /// <summary>Does the same as <see cref="Bundler.TryLoadPreloaded{T}"/>, but finds the asset by its name instead of its guid.</summary>
    public T? LoadPreloadedByName<T>(string name, bool assetFromCache = true, bool throwKeyNotFound = true) where T : Asset =>
        GetGuid(name, throwKeyNotFound) is { Length: > 0 } guid ? Bundler.TryLoadPreloaded<T>(guid, assetFromCache) : null;

    public Task<Scene> LoadScene(string name, SceneMode mode, LabeledLog? log = null) => Bundler.LoadScene(GetGuid(name), mode, log);

    public int GetLoadingBytesRemaining(string name) => Bundler.GetLoadingBytesRemaining([GetGuid(name)]);

    public sealed class NamedAssetReference
    {
        public string name = "";
        public string guid = "";
    }
}
