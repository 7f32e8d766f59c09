namespace Corvane;

/// <summary>The base class of providers, which load bundles and their assets for <see cref="Bundler"/>. Only for the main thread.</summary>
public abstract class BundlerProvider : IDisposable
{
    /// <summary>Raised when a bundle was downloaded and verified. The number is the duration of the download in seconds.</summary>
    public event Action<BundlerAssetList.Entry, double>? OnBundleDownloaded;

    /// <summary>Whether the provider has started successfully and can load assets.</summary>
    public abstract bool Initialized { get; }

    /// <summary>Stops all downloads and disposes the manifests. The loaded bundles are unloaded by <see cref="Bundler"/>.</summary>
    public abstract void Dispose();

    public abstract Task Initialize();

    /// <summary>Loads an asset together with its bundle.</summary>
    /// <param name="guid">The guid of the asset.</param>
    /// <param name="loadPreloaded">Whether to load the asset on the calling thread, so that the returned task is complete if the bundle is loaded.</param>
    /// <param name="assetFromCache">Whether to reuse the task of an earlier load. Either way, an asset that is already loaded isn't loaded again.</param>
    /// <param name="log">Logs the steps and their durations, unless null.</param>
    public abstract Task<T?> Load<T>(string guid, bool loadPreloaded, bool assetFromCache, LabeledLog? log) where T : Asset;

    public abstract Task<Scene> LoadScene(string guid, SceneMode mode, LabeledLog? log);

    /// <summary>Returns a manifest by its name, or null if the asset list has no manifest of this name.</summary>
    public abstract T? GetManifest<T>(string name) where T : AssetManifest;

    /// <summary>Opens the bundle of an asset and the bundles that it needs, and downloads missing ones first. The asset itself isn't loaded.</summary>
    /// <remarks>The base method does nothing.</remarks>
    public virtual Task Prefetch(string guid, LabeledLog? log) => Task.CompletedTask;

    public virtual BundlerLoadingProgressReport GetLoadingProgress() => default;

    /// <summary>Returns how many bytes must still be loaded for the given assets. Returns -1 while the asset list isn't loaded.</summary>
    /// <param name="guids">The guids of the assets. If empty, the result covers all bundles that have started to load.</param>
    public virtual int GetLoadingBytesRemaining(string[] guids) => 0;

    /// <summary>Unloads the bundles that only the given assets need.</summary>
    /// <returns>The number of bytes that became free, -1 if that can't be measured, or 0 if nothing was unloaded.</returns>
    public virtual int UnloadBundles(IEnumerable<string> guids) => 0;

    public virtual int GetTotalBytes(string[] guids) => 0;

    /// <summary>Returns how many bytes must be downloaded for the given assets.</summary>
    /// <param name="guids">The guids of the assets.</param>
    /// <param name="bundles">The number of bundles that must be downloaded.</param>
    public virtual int GetTotalBytesToLoad(string[] guids, out int bundles)
    {
        bundles = 0;
        return 0;
    }

    /// <summary>Whether one of the provider's bundles contains the asset.</summary>
    protected internal abstract bool Contains(string guid);

    /// <summary>Loads the bundle that contains an asset and returns it. Returns null if no bundle contains the asset.</summary>
    protected internal abstract Task<Bundle?> FindBundle(string guid);

    /// <summary>Called when an asset is loaded from an open bundle. Keeps the bundle open even if all bundles that need it are unloaded.</summary>
    protected internal virtual void MarkUsed(string guid) { }

    protected void DispatchBundleDownloaded(BundlerAssetList.Entry entry, double seconds) => OnBundleDownloaded?.Invoke(entry, seconds);
}
