namespace Corvane;

/// <summary>Loads only the bundles that came with the game. Used until another provider is installed.</summary>
/// <remarks>Bundles and manifests are loaded when they are needed, unless <see cref="Initialize"/> has already loaded them.</remarks>
public sealed class BundlerProviderFallback : BundlerProvider
{
    readonly ShippedBundles _bundles = new();
    readonly Dictionary<string, AssetManifest> _loadedManifests = [];
    BundlerAssetList? _assetList;

    /// <summary>Whether the asset list is loaded. From then on, any asset can be loaded, even while <see cref="Initialize"/> is still running.</summary>
    public override bool Initialized => _assetList != null;

    /// <summary>The list of all bundles and their assets. Loaded when it is first needed, which throws if its files are missing.</summary>
    BundlerAssetList AssetList => _assetList ??= LoadAssetList();

    /// <summary>Loads all bundles and manifests in the background. Otherwise, the game could freeze later, while another program has locked a file.</summary>
    public override async Task Initialize()
    {
        var list = AssetList;
        await Task.WhenAll(list.entries.Select(_bundles.LoadInBackground));
        await Task.WhenAll(list.manifestNames.Zip(list.manifestGuids, LoadManifest));
    }

    /// <summary>Loads an asset. With <paramref name="loadPreloaded"/>, the returned task is already complete.</summary>
    /// <exception cref="InvalidOperationException">No bundle contains the asset. The method itself throws this exception, not the returned task.</exception>
    public override Task<T?> Load<T>(string guid, bool loadPreloaded, bool assetFromCache, LabeledLog? log) where T : class
    {
        var bundle = LoadBundle(guid);
        return loadPreloaded ? Task.FromResult(bundle.LoadAsset<T>(guid)) : bundle.LoadAssetAsync<T>(guid);
    }

    public override Task<Scene> LoadScene(string guid, SceneMode mode, LabeledLog? log) => BundlerUtils.LoadScene(this, LoadBundle(guid), mode, guid, log);

    public override T? GetManifest<T>(string name) where T : class
    {
        if (_loadedManifests.TryGetValue(name, out var known))
            return known as T;
        int index = Array.IndexOf(AssetList.manifestNames, name);
        if (index < 0)
            return null;
        string guid = AssetList.manifestGuids[index];
        var manifest = LoadBundle(guid).LoadAsset<T>(guid);
        if (manifest == null)
            return null;
        manifest.Initialize();
        _loadedManifests[name] = manifest;
        return manifest;
    }

    public override void Dispose()
    {
        foreach (var manifest in _loadedManifests.Values)
            manifest.Dispose();
        _loadedManifests.Clear();
        _bundles.StopLoading();
    }

    protected internal override bool Contains(string guid) => AssetList.Contains(guid);

    protected internal override Task<Bundle?> FindBundle(string guid) => Task.FromResult(Contains(guid) ? LoadBundle(guid) : null);

    BundlerAssetList LoadAssetList()
    {
        string path = BundlerUtils.StreamingFolder + "hash";
        if (!File.Exists(path))
            throw CreateFailure($"Bundler: Unable to initialize BundlerProviderFallback as there is no manifestHash file in streaming assets (loading {path})");
        // Waits while another program has locked the file.
        string hash = SafeFile.WhenFree(() => File.ReadAllText(path));
        var bundle = _bundles.LoadBundleRaw(BundlerAssetList.GetManifestEntry(hash));
        var list = bundle.LoadAsset<BundlerAssetList>(nameof(BundlerAssetList)) ?? throw CreateFailure("Bundler: Unable to load bundler manifest");
        list.Initialize();
        return list;
    }

    static BundleIOException CreateFailure(string message) => new(BundleErrorType.FailedLoadStreaming, message);

    /// <summary>Returns the bundle that contains an asset. Opens it if necessary, and before it the bundles on which it depends.</summary>
    Bundle LoadBundle(string guid)
    {
        var entry = AssetList.GetFromGuid(guid);
        foreach (int index in entry.dependencies)
            _bundles.LoadBundleRaw(AssetList.GetByDependencyIndex(index));
        return _bundles.LoadBundleRaw(entry);
    }

    /// <summary>Reads a manifest's file without blocking the thread. <see cref="GetManifest{T}"/> then finds the manifest in its bundle.</summary>
    async Task LoadManifest(string name, string guid)
    {
        await LoadBundle(guid).LoadAssetAsync<AssetManifest>(guid);
        // This initializes the manifest, unless another call has already done so during the wait. A manifest must be initialized only once.
        GetManifest<AssetManifest>(name);
    }
}
