namespace Corvane;

/// <summary>Opens the bundles that came with the game, each only once. Only for the main thread.</summary>
sealed class ShippedBundles
{
    readonly string _streamingFolder = BundlerUtils.StreamingFolder;
    readonly Dictionary<BundlerAssetList.Entry, Bundle> _loaded = [];
    bool _isStopped;

    /// <summary>Returns a bundle, without opening those on which it depends. If it isn't open yet, blocks the thread until it is.</summary>
    /// <exception cref="BundleIOException">The file of the bundle is missing or damaged.</exception>
    public Bundle LoadBundleRaw(BundlerAssetList.Entry entry)
    {
        if (_loaded.TryGetValue(entry, out var known))
            return known;
        var bundle = Bundle.Load(_streamingFolder + entry)
            ?? throw new BundleIOException(BundleErrorType.FailedLoadStreaming, $"Bundler: Unable to load bundle {entry.alias} from streaming assets");
        _loaded.Add(entry, bundle);
        return bundle;
    }

    /// <summary>Opens a bundle without blocking the thread, so that <see cref="LoadBundleRaw"/> can return it immediately.</summary>
    /// <remarks>Does nothing if the file is missing or damaged. That is only an error when the bundle is needed.</remarks>
    public async Task LoadInBackground(BundlerAssetList.Entry entry)
    {
        string path = _streamingFolder + entry;
        if (_loaded.ContainsKey(entry) || !File.Exists(path))
            return;
        var bundle = await Bundle.LoadAsync(path);
        // While the file was being read, the game may have needed the bundle and opened it a second time. Then that one stays in use.
        bool isNeeded = bundle != null && !_isStopped && _loaded.TryAdd(entry, bundle);
        if (!isNeeded)
            bundle?.Unload();
    }

    /// <summary>Discards bundles that are still loading in the background. Those that are open stay open.</summary>
    public void StopLoading() => _isStopped = true;
}
