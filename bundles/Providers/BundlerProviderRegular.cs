namespace Corvane;

/// <summary>Loads bundles from the game's own folder, from the cache or from servers. Simultaneous requests for a bundle share one load.</summary>
/// <remarks>
/// The other parts of this class contain the start, with the list of all bundles, and the sizes and the unloading of bundles. All fields are here.
/// </remarks>
public partial class BundlerProviderRegular : BundlerProvider
{
    const string NotStarted = "Should initialize Bundler before loading assets";

    readonly BundleFolders _folders = new();
    readonly BundleDownloads _downloads;
    readonly BundleTasks _tasks;
    readonly IDeviceProvider? _deviceProvider;
    readonly string[] _externalPaths;
    readonly Dictionary<string, AssetManifest> _manifests = [];

    /// <summary>The tasks that load assets, by their guids, for callers that share them.</summary>
    readonly Dictionary<string, Task<Asset?>> _assetLoadingTasks = [];

    /// <summary>The hash of the bundle with the asset list. Until the start, null or empty means that of the list that came with the game.</summary>
    string? _manifestHash;

    Task? _initializationTask;

    /// <summary>The list of all bundles, or null until it is loaded during the start.</summary>
    BundlerAssetList? _assetList;
    bool _disposed;

    /// <param name="deviceProvider">Returns the free space on the device. With null, the space isn't checked.</param>
    /// <param name="manifestHash">The hash of the asset list to use. With null, the list that came with the game is used.</param>
    /// <param name="externalPaths">The addresses from which bundles can be downloaded, each with a slash at the end. The first one is tried first.</param>
    /// <param name="settings">The limits for downloads. With null, the default values are used.</param>
    public BundlerProviderRegular(IDeviceProvider? deviceProvider, string? manifestHash, string[]? externalPaths, DownloadSettings? settings = null)
    {
        _deviceProvider = deviceProvider;
        _manifestHash = manifestHash;
        _externalPaths = externalPaths ?? [];
        _downloads = new(_folders, _externalPaths, settings ?? new());
        _downloads.Downloaded += DispatchBundleDownloaded;
        _tasks = new(LoadSingleBundleRaw, GetDependencies);
    }

    /// <summary>Loads an asset. If the provider is still starting, waits for it first.</summary>
    /// <remarks>An early load doesn't share its task and isn't logged: <paramref name="assetFromCache"/> and <paramref name="log"/> have no effect.</remarks>
    public override Task<T?> Load<T>(string guid, bool loadPreloaded, bool assetFromCache, LabeledLog? log) where T : class
    {
        if (_initializationTask == null)
            return Task.FromException<T?>(new InvalidOperationException(NotStarted));
        if (Initialized)
            return LoadInternal<T>(guid, loadPreloaded, assetFromCache, log);
        if (loadPreloaded && !_initializationTask.IsCompleted)
            return Task.FromException<T?>(new InvalidOperationException("Unable to load preloaded assets before initialization completes"));
        return LoadLater();

        async Task<T?> LoadLater()
        {
            await _initializationTask;
            return await LoadInternal<T>(guid);
        }
    }

    public override async Task<Scene> LoadScene(string guid, SceneMode mode, LabeledLog? log)
    {
        await (_initializationTask ?? throw new InvalidOperationException(NotStarted));
        return await BundlerUtils.LoadScene(this, await LoadBundle(guid, log), mode, guid, log);
    }

    public override async Task Prefetch(string guid, LabeledLog? log)
    {
        await (_initializationTask ?? throw new InvalidOperationException(NotStarted));
        var bundle = await LoadBundle(guid, log);
        if (bundle.ScenePaths.Count > 0)
            BundlerUtils.AddSceneBundle(bundle);
    }

    protected internal override bool Contains(string guid) => _assetList?.Contains(guid) == true;

    protected internal override async Task<Bundle?> FindBundle(string guid)
    {
        if (_initializationTask != null)
            await _initializationTask;
        return Contains(guid) ? await LoadBundle(guid, null) : null;
    }

    protected internal override void MarkUsed(string guid)
    {
        if (!Contains(guid))
            return;
        var entry = _assetList!.GetFromGuid(guid);
        // A bundle that was only loaded as a dependency now gets a task of its own, so that it isn't unloaded together with the others.
        if (_tasks.HasStarted(entry))
            _tasks.LoadBundleWithDependencies(entry).Forget();
    }

    /// <summary>Opens the file of one bundle: from the game's own folder, otherwise from the cache, otherwise from a server.</summary>
    protected virtual async Task<Bundle> LoadSingleBundleRaw(BundlerAssetList.Entry entry)
    {
        using var timing = BundleLog.Load(entry);
        return await LoadFromBuild(entry) ?? await LoadFromCache(entry) ?? await LoadFromServer(entry);
    }

    internal static ObjectDisposedException CreateDisposedException() => new(null, $"{nameof(BundlerProviderRegular)} is disposed, active loading stopped");

    async Task<Bundle?> LoadFromBuild(BundlerAssetList.Entry entry)
    {
        if (!_folders.IsFileInBuild(entry))
            return null;
        var bundle = await Open(entry, _folders.GetStreamingPath(entry), "from file");
        // A copy in the cache is no longer needed.
        if (bundle != null)
            await _folders.DeleteFromCache(entry);
        return bundle;
    }

    async Task<Bundle?> LoadFromCache(BundlerAssetList.Entry entry)
    {
        if (!_folders.IsFileInCache(entry))
            return null;
        bool isValid = await _folders.IsCachedFileValid(entry);
        var bundle = isValid ? await Open(entry, _folders.GetCachePath(entry), "from cache") : null;
        if (bundle == null)
        {
            Log.Warning($"Cached bundle file {entry} is invalid, deleting");
            await _folders.DeleteFromCache(entry);
        }
        return bundle;
    }

    async Task<Bundle> LoadFromServer(BundlerAssetList.Entry entry)
    {
        if (!_downloads.HasSources)
            throw new BundleIOException(BundleErrorType.NoBundle, $"There is no local bundle file {entry} and no network source");
        await _downloads.LoadExternalToCache(entry);
        return await Open(entry, _folders.GetCachePath(entry), "from cache")
            ?? throw new BundleIOException(BundleErrorType.FailedLoadBundle, $"Downloading bundle file {entry} failed");
    }

    /// <summary>Opens a bundle file. Returns null if the file isn't a valid bundle.</summary>
    async Task<Bundle?> Open(BundlerAssetList.Entry entry, string path, string message)
    {
        using var timing = BundleLog.Load(entry, $"{message} {path}");
        ThrowIfDisposed();
        var bundle = await Bundle.LoadAsync(path);
        // If the provider was replaced in the meantime, its other bundles are already unloaded. This bundle must be unloaded, too.
        if (_disposed)
            bundle?.Unload();
        ThrowIfDisposed();
        return bundle;
    }

    async Task<Bundle> LoadBundle(string guid, LabeledLog? log)
    {
        var entry = _assetList!.GetFromGuid(guid);
        using (log?.LogLabel("LoadBundle", GetLogMessage(guid, entry)))
            return await _tasks.LoadBundleWithDependencies(entry);
    }

    async Task<T?> LoadInternal<T>(string guid, bool loadPreloaded = false, bool assetFromCache = false, LabeledLog? log = null) where T : Asset
    {
        var bundle = await LoadBundle(guid, log);
        if (loadPreloaded)
            return bundle.LoadAsset<T>(guid);
        using var timing = log?.LogLabel("LoadAsset", $"bundle: {bundle.Name}; cache: {assetFromCache}");
        return assetFromCache ? await LoadShared<T>(bundle, guid) : await bundle.LoadAssetAsync<T>(guid);
    }

    /// <summary>Loads an asset, or waits for an earlier load of the same asset.</summary>
    async Task<T?> LoadShared<T>(Bundle bundle, string guid) where T : Asset
    {
        if (!_assetLoadingTasks.TryGetValue(guid, out var shared))
            _assetLoadingTasks[guid] = shared = LoadAsset<T>(bundle, guid);
        var known = await shared;
        if (known is T asset)
            return asset;
        // The shared load may have been for an asset of another type with the same guid. For example, "cow" is a picture, a model and a sound.
        var fresh = await bundle.LoadAssetAsync<T>(guid);
        if (fresh == null && known != null)
            Log.Error($"Asset cache miss {known.GetType().Name} != {typeof(T).Name}");
        return fresh;
    }

    static async Task<Asset?> LoadAsset<T>(Bundle bundle, string guid) where T : Asset => await bundle.LoadAssetAsync<T>(guid);

    IEnumerable<BundlerAssetList.Entry> GetDependencies(BundlerAssetList.Entry entry) => entry.dependencies.Select(_assetList!.GetByDependencyIndex);

    /// <summary>Returns what the log says about the load of an asset: its bundle, and the other bundles for which the load must wait.</summary>
    string GetLogMessage(string guid, BundlerAssetList.Entry entry)
    {
        string message = $"{entry}; size: {BundlerUtils.SizeToString(entry.size)}; guid: {guid}";
        BundlerAssetList.Entry[] waitedFor = [.. GetDependencies(entry).Where(other => !_tasks.HasEnded(other))];
        return waitedFor.Length == 0 ? message : $"{message}; dependencies ({waitedFor.Length}): {string.Join<BundlerAssetList.Entry>(", ", waitedFor)}";
    }

    void ThrowIfDisposed()
    {
        if (_disposed)
            throw CreateDisposedException();
    }
}
