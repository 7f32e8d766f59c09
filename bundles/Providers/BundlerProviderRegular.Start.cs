namespace Corvane;

// Initialization and disposal.
public partial class BundlerProviderRegular
{
    readonly Dictionary<string, AssetManifest> _manifests = [];
    readonly string[] _externalPaths;
    string? _manifestHash;
    Task? _initializationTask;

    /// <summary>Whether the start has succeeded. If it has failed, all later loads fail with the same exception.</summary>
    public override bool Initialized => _initializationTask is { IsCompletedSuccessfully: true };

    public override Task Initialize() => _initializationTask ??= InitializeInternal();

    public override T? GetManifest<T>(string name) where T : class
    {
        if (!Initialized)
            throw new InvalidOperationException("Unable to load manifests before initialization completes");
        if (_manifests.GetValueOrDefault(name) is T manifest)
            return manifest;
        Log.Error($"Unable to find manifest with name {name} of type {typeof(T).Name}");
        return null;
    }

    public override void Dispose()
    {
        _disposed = true;
        _downloads.Dispose();
        foreach (var manifest in _manifests.Values)
            manifest.Dispose();
        _manifests.Clear();
        _assetLoadingTasks.Clear();
        GC.SuppressFinalize(this);
    }

    protected virtual async Task InitializeInternal()
    {
        Log.Info($"{nameof(BundlerProviderRegular)} initialized with paths:\nStreaming: {_folders.StreamingFolder}\nCache: {_folders.CacheFolder}\nExternal: {string.Join(';', _externalPaths)}\nhash: {_manifestHash}");
        _folders.Open();
        if (string.IsNullOrWhiteSpace(_manifestHash))
        {
            _manifestHash = _folders.GetStreamingFile("hash");
            Log.Info("Use local manifest hash: " + _manifestHash);
        }
        var manifest = BundlerAssetList.GetManifestEntry(_manifestHash);
        var bundle = await LoadSingleBundleRaw(manifest);
        var list = await ReadAssetList(bundle);
        Log.Info("Bundler: Using asset list");
        _folders.PurgeCache(list, manifest);

        var preloaded = await CheckCache(list);
        _assetList = list;
        await Task.WhenAll(preloaded.Select(LoadBundleWithDependencies).ToArray());
        foreach (var loaded in await Task.WhenAll(list.manifestGuids.Select(guid => LoadInternal<AssetManifest>(guid)).ToArray()))
            if (loaded != null)
            {
                Log.Warning($"Initialize Manifest: {loaded.Name} {loaded.GetType().Name}");
                loaded.Initialize();
                _manifests[loaded.Name] = loaded;
            }
        ThrowIfDisposed();
    }

    static async Task<BundlerAssetList> ReadAssetList(Bundle bundle)
    {
        try
        {
            if (await bundle.LoadAssetAsync<BundlerAssetList>(nameof(BundlerAssetList)) is { } list)
                return list;
        }
        catch (AssetException exception)
        {
            Log.Warning(exception.Message);
        }
        throw new BundleIOException(BundleErrorType.FailedLoadManifest, "Unable to load bundler asset list");
    }

    /// <summary>Deletes damaged files from the cache. Throws if there isn't enough space on the device for the missing bundles.</summary>
    /// <returns>The bundles to load when the provider starts.</returns>
    async Task<List<BundlerAssetList.Entry>> CheckCache(BundlerAssetList list)
    {
        var preloaded = list.Initialize();
        (long preloadSize, long pendingSize, int pendingCount, int maxSize) = (0, 0, 0, 0);
        foreach (var entry in list.entries)
        {
            if (_folders.IsFileInBuild(entry))
                continue;
            if (_folders.IsFileInCache(entry))
            {
                if (await _folders.IsCachedFileValid(entry))
                    continue;
                await _folders.DeleteFromCache(entry);
            }
            if (entry.include && !entry.preload)
                preloaded.Add(entry);
            if (entry.preload || entry.include)
                preloadSize += entry.size;
            else
                (pendingSize, pendingCount) = (pendingSize + entry.size, pendingCount + 1);
            maxSize = Math.Max(maxSize, entry.size);
        }

        long needed = preloadSize + pendingSize;
        if (_deviceProvider?.GetAvailableSpace() is { } available && available < (ulong)needed)
            throw new BundleIOException(BundleErrorType.NotEnoughSpace, $"Not enough space for bundles: available {available}, need {needed}");
        Log.Info($"External bundles size: {BundlerUtils.SizeToString(needed)}; Max bundle size: {BundlerUtils.SizeToString(maxSize)}");
        Log.Info($"Pending {pendingCount} ({BundlerUtils.SizeToString(pendingSize)})");
        Log.Info($"Preload {preloaded.Count} ({BundlerUtils.SizeToString(preloadSize)}):\n{string.Join('\n', preloaded)}");
        return preloaded;
    }
}
