namespace Corvane;

/// <summary>The manifests that a provider has loaded at its start, by their names.</summary>
sealed class LoadedManifests : IDisposable
{
    readonly Dictionary<string, AssetManifest> _manifests = [];

    /// <summary>Prepares a manifest for use and adds it. The content build gives each manifest a different name.</summary>
    public void Add(AssetManifest manifest)
    {
        Log.Warning($"Initialize Manifest: {manifest.Name} {manifest.GetType().Name}");
        manifest.Initialize();
        _manifests[manifest.Name] = manifest;
    }

    /// <summary>Returns a manifest. If there is none with this name and type, logs an error and returns null.</summary>
    public T? Get<T>(string name) where T : AssetManifest
    {
        if (_manifests.GetValueOrDefault(name) is T manifest)
            return manifest;
        Log.Error($"Unable to find manifest with name {name} of type {typeof(T).Name}");
        return null;
    }

    public void Dispose()
    {
        foreach (var manifest in _manifests.Values)
            manifest.Dispose();
        _manifests.Clear();
    }
}
