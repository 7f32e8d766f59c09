namespace Corvane;

/// <summary>Gets bundles, and assets out of them, for <see cref="Bundler"/>. Everything here belongs to the main thread.</summary>
public abstract class BundlerProvider : IDisposable
{
    /// <summary>A bundle was downloaded and is sound. The number is the seconds that it took.</summary>
    public event Action<BundlerAssetList.Entry, double>? OnBundleDownloaded;

    /// <summary>It knows what there is and can load it.</summary>
    public abstract bool Initialized { get; }

    /// <summary>Stops downloads and disposes the registered manifests. Loaded bundles are unloaded by <see cref="Bundler"/>.</summary>
    public abstract void Dispose();

    public abstract Task Initialize();

    /// <param name="guid">The asset's.</param>
    /// <param name="loadPreloaded">Only if its bundle is loaded already. The task is then complete when it is returned.</param>
    /// <param name="assetFromCache">An earlier load of the same asset may be shared.</param>
    /// <param name="log">Gets the steps and how long they take.</param>
    public abstract Task<T?> Load<T>(string guid, bool loadPreloaded, bool assetFromCache, LabeledLog? log) where T : Asset;

    public abstract Task<Scene> LoadScene(string guid, SceneMode mode, LabeledLog? log);

    /// <summary>Null when none is registered under the name.</summary>
    public abstract T? GetManifest<T>(string name) where T : AssetManifest;

    /// <summary>Brings the asset's bundle, and those that it needs, to the device.</summary>
    public virtual Task Prefetch(string guid, LabeledLog? log) => Task.CompletedTask;

    public virtual BundlerLoadingProgressReport GetLoadingProgress() => default;

    /// <summary>Bytes still to be fetched for these assets; without any, for all that was ever begun. -1 while nothing is known.</summary>
    public virtual int GetLoadingBytesRemaining(string[] guids) => 0;

    /// <summary>Unloads what only these assets still need.</summary>
    /// <returns>Bytes that became free, -1 if that can't be told, 0 if nothing was unloaded.</returns>
    public virtual int UnloadBundles(IEnumerable<string> guids) => 0;

    public virtual int GetTotalBytes(string[] guids) => 0;

    /// <summary>Only what would have to be downloaded.</summary>
    public virtual int GetTotalBytesToLoad(string[] guids, out int bundles)
    {
        bundles = 0;
        return 0;
    }

    /// <summary>Whether one of its bundles holds the asset.</summary>
    protected internal abstract bool Contains(string guid);

    /// <summary>The loaded bundle of an asset. Null when none holds it.</summary>
    protected internal abstract Task<Bundle?> FindBundle(string guid);

    /// <summary>A loaded bundle's asset is in use, whoever brought the bundle.</summary>
    protected internal virtual void Keep(string guid) { }

    protected void DispatchBundleDownloaded(BundlerAssetList.Entry entry, double seconds) => OnBundleDownloaded?.Invoke(entry, seconds);
}
