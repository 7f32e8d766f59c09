namespace Corvane;

/// <summary>Loads only the bundles that came with the game. Used until another provider is installed.</summary>
public sealed class BundlerProviderFallback : BundlerProvider
{
    readonly Dictionary<BundlerAssetList.Entry, Bundle> _loaded = [];
    readonly Dictionary<string, AssetManifest> _loadedManifests = [];
    readonly string _streamingFolder = BundlerUtils.StreamingFolder;
    BundlerAssetList? _assetList;
    bool _disposed;

    /// <summary>Whether the asset list is known. From then on, this provider can load everything, because it opens bundles when they are needed.</summary>
    public override bool Initialized => _assetList != null;

    /// <summary>Opens all bundles and loads all manifests that the asset list names, in parallel.</summary>
    public override async Task Initialize()
    {
        var list = AssetList;
        await Task.WhenAll(list.entries.Select(OpenInBackground));
        await Task.WhenAll(list.manifestNames.Zip(list.manifestGuids, LoadManifest));
    }

    /// <summary>Loads an asset. If no bundle contains the asset, this method itself throws, not the returned task.</summary>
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
        return LoadBundle(guid).LoadAsset<T>(guid) is { } manifest ? Register(name, manifest) as T : null;
    }

    /// <inheritdoc/>
    /// <remarks>Doesn't unload the bundles: <see cref="Bundler"/> unloads those of all providers.</remarks>
    public override void Dispose()
    {
        foreach (var manifest in _loadedManifests.Values)
            manifest.Dispose();
        _loadedManifests.Clear();
        _disposed = true;
    }

    protected internal override bool Contains(string guid) => AssetList.Contains(guid);

    protected internal override Task<Bundle?> FindBundle(string guid) => Task.FromResult(Contains(guid) ? LoadBundle(guid) : null);

    /// <summary>The list of the bundles. It is read when it is first needed, which throws if its files are missing.</summary>
    BundlerAssetList AssetList => _assetList ??= ReadAssetList();

    BundlerAssetList ReadAssetList()
    {
        string path = _streamingFolder + "hash";
        if (!File.Exists(path))
            throw Missing($"Bundler: Unable to initialize BundlerProviderFallback as there is no manifestHash file in streaming assets (loading {path})");
        // Waits while another program has locked the file.
        string hash = SafeFile.WhenFree(() => File.ReadAllText(path));
        var bundle = LoadBundleRaw(BundlerAssetList.GetManifestEntry(hash));
        var list = bundle.LoadAsset<BundlerAssetList>(nameof(BundlerAssetList)) ?? throw Missing("Bundler: Unable to load bundler manifest");
        list.Initialize();
        return list;
    }

    static BundleIOException Missing(string message) => new(BundleErrorType.FailedLoadStreaming, message);

    /// <summary>Opens a bundle before it is needed. Otherwise, the picture could freeze later until another program has released the file.</summary>
    /// <remarks>A missing or damaged bundle isn't an error until an asset from it is needed.</remarks>
    async Task OpenInBackground(BundlerAssetList.Entry entry)
    {
        string path = _streamingFolder + entry;
        if (_loaded.ContainsKey(entry) || !File.Exists(path))
            return;
        var bundle = await Bundle.LoadAsync(path);
        if (bundle == null)
            return;
        // While the file was being read, the game may have opened the bundle elsewhere or replaced this provider.
        if (_disposed || !_loaded.TryAdd(entry, bundle))
            bundle.Unload();
    }

    /// <summary>Opens the bundle that contains an asset. The bundles on which that bundle depends are opened first.</summary>
    Bundle LoadBundle(string guid)
    {
        var entry = AssetList.GetFromGuid(guid);
        foreach (int index in entry.dependencies)
            LoadBundleRaw(AssetList.GetByDependencyIndex(index));
        return LoadBundleRaw(entry);
    }

    Bundle LoadBundleRaw(BundlerAssetList.Entry entry)
    {
        if (!_loaded.TryGetValue(entry, out var bundle))
            _loaded[entry] = bundle = Bundle.Load(_streamingFolder + entry)
                ?? throw Missing($"Bundler: Unable to load bundle {entry.alias} from streaming assets");
        return bundle;
    }

    async Task LoadManifest(string name, string guid)
    {
        if (_loadedManifests.ContainsKey(name))
            return;
        var manifest = await LoadBundle(guid).LoadAssetAsync<AssetManifest>(guid);
        if (manifest != null)
            Register(name, manifest);
    }

    /// <summary>Initializes a manifest, unless there already is one of this name. Returns the one that is in use.</summary>
    AssetManifest Register(string name, AssetManifest manifest)
    {
        // GetManifest may have loaded the manifest while Initialize was still loading it. A manifest must be initialized only once.
        if (_loadedManifests.TryGetValue(name, out var known))
            return known;
        manifest.Initialize();
        return _loadedManifests[name] = manifest;
    }
}
