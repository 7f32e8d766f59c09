namespace Corvane;

// Initialization and disposal.
public partial class BundlerProviderRegular
{
    readonly Dictionary<string, AssetManifest> _manifests = [];
    readonly string[] _externalPaths;

    /// <summary>The hash of the bundle with the asset list. Until the start, null or empty means that of the list that came with the game.</summary>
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

    /// <summary>Opens the asset list, and then the bundles and manifests that the game needs from the start.</summary>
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

        // The cache is purged first, because its old files take space that the missing bundles may need.
        _folders.PurgeCache(list, manifest);
        var missing = await FindMissingBundles(list);
        CheckFreeSpace(missing);
        // The bundles that must be open from the start, and those that only have to be on the device.
        var toLoad = list.Initialize();
        toLoad.AddRange(missing.Where(entry => entry.include && !entry.preload));
        LogMissingBundles(missing, toLoad);

        // All loads from here on find their bundles and dependencies in this list.
        _assetList = list;
        await Task.WhenAll(toLoad.Select(LoadBundleWithDependencies).ToArray());
        await LoadManifests(list.manifestGuids);
        ThrowIfDisposed();
    }

    static async Task<BundlerAssetList> ReadAssetList(Bundle bundle)
    {
        try
        {
            var list = await bundle.LoadAssetAsync<BundlerAssetList>(nameof(BundlerAssetList));
            if (list != null)
                return list;
        }
        catch (AssetException exception)
        {
            Log.Warning(exception.Message);
        }
        throw new BundleIOException(BundleErrorType.FailedLoadManifest, "Unable to load bundler asset list");
    }

    /// <summary>Returns the bundles that must be downloaded. Damaged files are deleted from the cache, and their bundles count as missing.</summary>
    async Task<List<BundlerAssetList.Entry>> FindMissingBundles(BundlerAssetList list)
    {
        var missing = new List<BundlerAssetList.Entry>();
        foreach (var entry in list.entries)
        {
            if (_folders.IsFileInBuild(entry))
                continue;
            if (_folders.IsFileInCache(entry))
            {
                bool isValid = await _folders.IsCachedFileValid(entry);
                if (isValid)
                    continue;
                await _folders.DeleteFromCache(entry);
            }
            missing.Add(entry);
        }
        return missing;
    }

    /// <summary>Throws if the device hasn't enough space for all missing bundles.</summary>
    void CheckFreeSpace(List<BundlerAssetList.Entry> missing)
    {
        long needed = SizeOf(missing);
        if (_deviceProvider?.GetAvailableSpace() is { } available && available < (ulong)needed)
            throw new BundleIOException(BundleErrorType.NotEnoughSpace, $"Not enough space for bundles: available {available}, need {needed}");
    }

    static void LogMissingBundles(List<BundlerAssetList.Entry> missing, List<BundlerAssetList.Entry> preloaded)
    {
        var now = missing.Where(entry => entry.preload || entry.include).ToList();
        var later = missing.Except(now).ToList();
        int largest = missing.Select(entry => entry.size).DefaultIfEmpty().Max();
        Log.Info($"External bundles size: {BundlerUtils.SizeToString(SizeOf(missing))}; Max bundle size: {BundlerUtils.SizeToString(largest)}");
        Log.Info($"Pending {later.Count} ({BundlerUtils.SizeToString(SizeOf(later))})");
        Log.Info($"Preload {preloaded.Count} ({BundlerUtils.SizeToString(SizeOf(now))}):\n{string.Join('\n', preloaded)}");
    }

    static long SizeOf(IEnumerable<BundlerAssetList.Entry> bundles) => bundles.Sum(entry => (long)entry.size);

    async Task LoadManifests(string[] guids)
    {
        var manifests = await Task.WhenAll(guids.Select(guid => LoadInternal<AssetManifest>(guid)).ToArray());
        foreach (var manifest in manifests)
        {
            if (manifest == null)
                continue;
            Log.Warning($"Initialize Manifest: {manifest.Name} {manifest.GetType().Name}");
            manifest.Initialize();
            _manifests[manifest.Name] = manifest;
        }
    }
}
