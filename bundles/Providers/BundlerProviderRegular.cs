namespace Corvane;

/// <summary>Loads assets from bundles. Bundles that aren't on the device are downloaded first.</summary>
/// <remarks>
/// This part loads assets and scenes. BundlerProviderRegular.Start.cs loads the list of all bundles, without which nothing else can be loaded.
/// BundlerProviderRegular.Sizes.cs tells how much must still be downloaded, and unloads bundles.
/// </remarks>
public partial class BundlerProviderRegular : BundlerProvider
{
    readonly BundleFolders _folders = new();
    readonly BundleDownloads _downloads;
    readonly BundleOpener _opener;
    readonly BundleTasks _bundleTasks;
    readonly AssetTasks _assetTasks = new();

    /// <summary>The list of all bundles, or null until it is loaded during the start.</summary>
    BundlerAssetList? _assetList;

    /// <summary>The task of the start, or null before <see cref="Initialize"/> is called.</summary>
    Task? _initializationTask;

    /// <param name="deviceProvider">Returns the free space on the device. With null, the space isn't checked.</param>
    /// <param name="manifestHash">The hash of the asset list to use. With null, the list that came with the game is used.</param>
    /// <param name="externalPaths">The addresses from which bundles can be downloaded, each with a slash at the end. The first one is tried first.</param>
    /// <param name="settings">The limits for downloads. With null, the default values are used.</param>
    public BundlerProviderRegular(IDeviceProvider? deviceProvider, string? manifestHash, string[]? externalPaths, DownloadSettings? settings = null)
    {
        // The first three fields are declared in BundlerProviderRegular.Start.cs.
        _deviceProvider = deviceProvider;
        _manifestHash = manifestHash;
        _externalPaths = externalPaths ?? [];

        _downloads = new(_folders, _externalPaths, settings ?? new());
        _downloads.Downloaded += DispatchBundleDownloaded;
        _opener = new(_folders, _downloads);
        _bundleTasks = new(LoadSingleBundleRaw, GetDependencies);
    }

    /// <summary>Loads an asset. If the provider is still starting, waits for it first.</summary>
    /// <remarks>A load that has to wait isn't logged, and doesn't share its task with others.</remarks>
    public override async Task<T?> Load<T>(string guid, bool loadPreloaded, bool assetFromCache, LabeledLog? log) where T : class
    {
        if (Initialized)
            return await LoadInternal<T>(guid, loadPreloaded, assetFromCache, log);
        if (loadPreloaded && _initializationTask is { IsCompleted: false })
            throw new InvalidOperationException("Unable to load preloaded assets before initialization completes");
        await WaitForStart();
        return await LoadInternal<T>(guid);
    }

    public override async Task<Scene> LoadScene(string guid, SceneMode mode, LabeledLog? log)
    {
        await WaitForStart();
        return await BundlerUtils.LoadScene(this, await LoadBundle(guid, log), mode, guid, log);
    }

    public override async Task Prefetch(string guid, LabeledLog? log)
    {
        await WaitForStart();
        var bundle = await LoadBundle(guid, log);
        if (bundle.ScenePaths.Count > 0)
            BundlerUtils.AddSceneBundle(bundle);
    }

    protected internal override bool Contains(string guid) => _assetList?.Contains(guid) == true;

    protected internal override async Task<Bundle?> FindBundle(string guid)
    {
        // If the start hasn't begun, no bundle is known yet.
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
        if (_bundleTasks.HasStarted(entry))
            _bundleTasks.LoadBundleWithDependencies(entry).Forget();
    }

    /// <summary>Opens the file of one bundle, and downloads it first if it is missing.</summary>
    protected virtual Task<Bundle> LoadSingleBundleRaw(BundlerAssetList.Entry entry) => _opener.Open(entry);

    internal static ObjectDisposedException CreateDisposedException() => new(null, $"{nameof(BundlerProviderRegular)} is disposed, active loading stopped");

    async Task<T?> LoadInternal<T>(string guid, bool loadPreloaded = false, bool assetFromCache = false, LabeledLog? log = null) where T : Asset
    {
        var bundle = await LoadBundle(guid, log);
        // Loads the asset without waiting, so that the task is already complete if the bundle is open.
        if (loadPreloaded)
            return bundle.LoadAsset<T>(guid);
        using var timing = log?.LogLabel("LoadAsset", $"bundle: {bundle.Name}; cache: {assetFromCache}");
        return assetFromCache ? await _assetTasks.Load<T>(bundle, guid) : await bundle.LoadAssetAsync<T>(guid);
    }

    /// <summary>Opens the bundle that contains an asset, and the bundles on which it depends. Throws if no bundle contains the asset.</summary>
    async Task<Bundle> LoadBundle(string guid, LabeledLog? log)
    {
        var entry = _assetList!.GetFromGuid(guid);
        using (log?.LogLabel("LoadBundle", GetLogMessage(guid, entry)))
            return await _bundleTasks.LoadBundleWithDependencies(entry);
    }

    IEnumerable<BundlerAssetList.Entry> GetDependencies(BundlerAssetList.Entry entry) => entry.dependencies.Select(_assetList!.GetByDependencyIndex);

    /// <summary>Returns what the log says about the load of an asset: its bundle, and the other bundles for which the load must wait.</summary>
    string GetLogMessage(string guid, BundlerAssetList.Entry entry)
    {
        string message = $"{entry}; size: {BundlerUtils.SizeToString(entry.size)}; guid: {guid}";
        BundlerAssetList.Entry[] waitedFor = [.. GetDependencies(entry).Where(other => !_bundleTasks.HasEnded(other))];
        return waitedFor.Length == 0 ? message : $"{message}; dependencies ({waitedFor.Length}): {string.Join<BundlerAssetList.Entry>(", ", waitedFor)}";
    }
}
