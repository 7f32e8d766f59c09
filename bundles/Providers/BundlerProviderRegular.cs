namespace Corvane;

/// <summary>Loads assets from bundles. Bundles that aren't on the device are downloaded first.</summary>
/// <remarks>BundlerProviderRegular.Sizes.cs tells how much must still be downloaded. BundlerProviderRegular.Unloading.cs unloads bundles.</remarks>
public partial class BundlerProviderRegular : BundlerProvider
{
    readonly IDeviceProvider? _deviceProvider;
    readonly string? _manifestHash;
    readonly string[] _externalPaths;
    readonly BundleFolders _folders = new();
    readonly BundleDownloads _downloads;
    readonly BundleOpener _opener;
    readonly AssetTasks _assetTasks = new();
    readonly LoadedManifests _manifests = new();

    /// <summary>The task of the start, or null before <see cref="Initialize"/> is called.</summary>
    Task? _initializationTask;

    /// <summary>All bundles that can be loaded. Null until the start has found them.</summary>
    ListedBundles? _bundles;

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
        _opener = new(_folders, _downloads);
    }

    /// <summary>Whether the start has succeeded. If it has failed, all later loads fail with the same exception.</summary>
    public override bool Initialized => _initializationTask is { IsCompletedSuccessfully: true };

    public override Task Initialize() => _initializationTask ??= InitializeInternal();

    /// <inheritdoc/>
    /// <remarks>If the provider is still starting, waits until it has started. With <paramref name="loadPreloaded"/>, throws instead.</remarks>
    public override async Task<T?> Load<T>(string guid, bool loadPreloaded, bool assetFromCache, LabeledLog? log) where T : class
    {
        bool isStarting = _initializationTask is { IsCompleted: false };
        if (isStarting && loadPreloaded)
            throw new InvalidOperationException("Unable to load preloaded assets before initialization completes");
        var bundles = await WaitForStart();
        return isStarting ? await LoadDuringStart<T>(bundles, guid) : await LoadInternal<T>(bundles, guid, loadPreloaded, assetFromCache, log);
    }

    public override async Task<Scene> LoadScene(string guid, SceneMode mode, LabeledLog? log)
    {
        var bundles = await WaitForStart();
        return await BundlerUtils.LoadScene(this, await bundles.Load(guid, log), mode, guid, log);
    }

    public override async Task Prefetch(string guid, LabeledLog? log)
    {
        var bundles = await WaitForStart();
        var bundle = await bundles.Load(guid, log);
        if (bundle.ScenePaths.Count > 0)
            BundlerUtils.AddSceneBundle(bundle);
    }

    public override T? GetManifest<T>(string name) where T : class =>
        Initialized ? _manifests.Get<T>(name) : throw new InvalidOperationException("Unable to load manifests before initialization completes");

    public override void Dispose()
    {
        _opener.Dispose();
        _manifests.Dispose();
        _assetTasks.Clear();
    }

    protected internal override bool Contains(string guid) => _bundles?.Contains(guid) == true;

    protected internal override async Task<Bundle?> FindBundle(string guid)
    {
        // If the start hasn't begun, no bundle is known yet.
        if (_initializationTask != null)
            await _initializationTask;
        return Contains(guid) ? await _bundles!.Load(guid, null) : null;
    }

    protected internal override void MarkUsed(string guid) => _bundles?.MarkUsed(guid);

    /// <summary>Opens the file of one bundle, and downloads it first if it is missing.</summary>
    protected virtual Task<Bundle> LoadSingleBundleRaw(BundlerAssetList.Entry entry) => _opener.Open(entry);

    /// <summary>Finds all bundles, and then loads the bundles and manifests that the game needs from the start.</summary>
    protected virtual async Task InitializeInternal()
    {
        Log.Info($"{nameof(BundlerProviderRegular)} initialized with paths:\nStreaming: {_folders.StreamingFolder}\nCache: {_folders.CacheFolder}\n"
            + $"External: {string.Join(';', _externalPaths)}\nhash: {_manifestHash}");
        var (assetList, toLoad) = await new StartBundles(_folders, _deviceProvider, LoadSingleBundleRaw).Find(_manifestHash);
        _bundles = new(assetList, LoadSingleBundleRaw);
        await Task.WhenAll(toLoad.Select(_bundles.Tasks.LoadBundleWithDependencies));
        await LoadManifests(_bundles, assetList.manifestGuids);
        // If another provider has replaced this one in the meantime, the bundles are already unloaded. Then the start must fail, too.
        _opener.ThrowIfDisposed();
    }

    /// <summary>Loads the manifests, which are assets in the bundles that are loaded at the start.</summary>
    async Task LoadManifests(ListedBundles bundles, string[] guids)
    {
        var loads = guids.Select(guid => LoadDuringStart<AssetManifest>(bundles, guid));
        foreach (var manifest in await Task.WhenAll(loads))
            if (manifest != null)
                _manifests.Add(manifest);
    }

    internal static ObjectDisposedException CreateDisposedException() => new(null, $"{nameof(BundlerProviderRegular)} is disposed, active loading stopped");

    /// <summary>Waits until the provider has started. Throws if the start has failed, or if <see cref="Initialize"/> wasn't called.</summary>
    /// <returns>All bundles that can be loaded.</returns>
    async Task<ListedBundles> WaitForStart()
    {
        await (_initializationTask ?? throw new InvalidOperationException("Should initialize Bundler before loading assets"));
        return _bundles!;
    }

    /// <summary>Loads an asset that was requested while the provider was starting. The steps aren't logged, and later loads don't reuse the task.</summary>
    /// <remarks>Even so, the asset is loaded only once, because the bundle keeps it.</remarks>
    static async Task<T?> LoadDuringStart<T>(ListedBundles bundles, string guid) where T : Asset
    {
        var bundle = await bundles.Load(guid, log: null);
        return await bundle.LoadAssetAsync<T>(guid);
    }

    /// <summary>Loads an asset that was requested after the start, with the options of <see cref="Load{T}"/>.</summary>
    async Task<T?> LoadInternal<T>(ListedBundles bundles, string guid, bool loadPreloaded, bool assetFromCache, LabeledLog? log) where T : Asset
    {
        var bundle = await bundles.Load(guid, log);
        // Loads the asset without waiting, so that the task is already complete if the bundle is open.
        if (loadPreloaded)
            return bundle.LoadAsset<T>(guid);
        using var timing = log?.LogLabel("LoadAsset", $"bundle: {bundle.Name}; cache: {assetFromCache}");
        return assetFromCache ? await _assetTasks.Load<T>(bundle, guid) : await bundle.LoadAssetAsync<T>(guid);
    }
}
