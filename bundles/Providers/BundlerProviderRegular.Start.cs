namespace Corvane;

// Initialization and disposal. There are two kinds of manifests: the asset list, which names all bundles and their assets, and AssetManifests, which are
// data in these bundles.
public partial class BundlerProviderRegular
{
    readonly IDeviceProvider? _deviceProvider;
    readonly string[] _externalPaths;
    readonly Dictionary<string, AssetManifest> _manifests = [];

    /// <summary>The hash of the bundle with the asset list. Until the start, null or empty means that of the list that came with the game.</summary>
    string? _manifestHash;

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
        _opener.Dispose();
        foreach (var manifest in _manifests.Values)
            manifest.Dispose();
        _manifests.Clear();
        _assetTasks.Clear();
        GC.SuppressFinalize(this);
    }

    /// <summary>Opens the asset list, and then the bundles and manifests that the game needs from the start.</summary>
    protected virtual async Task InitializeInternal()
    {
        Log.Info($"{nameof(BundlerProviderRegular)} initialized with paths:\nStreaming: {_folders.StreamingFolder}\nCache: {_folders.CacheFolder}\n"
            + $"External: {string.Join(';', _externalPaths)}\nhash: {_manifestHash}");
        _folders.Open();
        if (string.IsNullOrWhiteSpace(_manifestHash))
        {
            _manifestHash = _folders.GetStreamingFile("hash");
            Log.Info("Use local manifest hash: " + _manifestHash);
        }
        var listEntry = BundlerAssetList.GetManifestEntry(_manifestHash);
        var list = await LoadAssetList(listEntry);

        // The cache is purged first, because its old files take space that the missing bundles may need.
        _folders.PurgeCache(list, listEntry);
        var missing = await FindMissingBundles(list);
        CheckFreeSpace(missing);
        var preloaded = list.Initialize();
        // Bundles to "include" only have to be on the device, so they are loaded only if they are missing.
        List<BundlerAssetList.Entry> toLoad = [.. preloaded, .. missing.Where(entry => entry.include && !entry.preload)];
        LogBundles(missing, toLoad);

        // All loads from here on find their bundles and dependencies in this list.
        _assetList = list;
        await Task.WhenAll(toLoad.Select(_bundleTasks.LoadBundleWithDependencies).ToArray());
        await LoadManifests(list.manifestGuids);
        _opener.ThrowIfDisposed();
    }

    /// <summary>Waits until the provider has started. Throws if the start has failed, or if <see cref="Initialize"/> wasn't called.</summary>
    Task WaitForStart() => _initializationTask ?? throw new InvalidOperationException("Should initialize Bundler before loading assets");

    async Task<BundlerAssetList> LoadAssetList(BundlerAssetList.Entry entry)
    {
        var bundle = await LoadSingleBundleRaw(entry);
        try
        {
            var list = await bundle.LoadAssetAsync<BundlerAssetList>(nameof(BundlerAssetList));
            if (list != null)
            {
                Log.Info("Bundler: Using asset list");
                return list;
            }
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

    /// <summary>Logs which bundles are loaded now, and how much must be downloaded now ("preload") and during the game ("pending").</summary>
    /// <param name="toLoad">The bundles to load now. Some of them may already be on the device, so only missing ones are part of the sizes.</param>
    static void LogBundles(List<BundlerAssetList.Entry> missing, List<BundlerAssetList.Entry> toLoad)
    {
        BundlerAssetList.Entry[] pending = [.. missing.Where(entry => !entry.preload && !entry.include)];
        long size = SizeOf(missing), pendingSize = SizeOf(pending);
        int maxSize = missing.Select(entry => entry.size).DefaultIfEmpty().Max();
        Log.Info($"External bundles size: {BundlerUtils.SizeToString(size)}; Max bundle size: {BundlerUtils.SizeToString(maxSize)}");
        Log.Info($"Pending {pending.Length} ({BundlerUtils.SizeToString(pendingSize)})");
        Log.Info($"Preload {toLoad.Count} ({BundlerUtils.SizeToString(size - pendingSize)}):\n{string.Join('\n', toLoad)}");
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
