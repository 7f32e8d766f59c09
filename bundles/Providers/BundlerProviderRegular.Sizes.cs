namespace Corvane;

// Sizes of bundles, progress of downloads, and unloading. The other parts load the bundles, and keep a task for each of them: in _singularLoadingTasks
// for the bundle alone, and in _loadingTasks for the bundle with its dependencies. The latter exists only if something needs the bundle itself.
public partial class BundlerProviderRegular
{
    /// <summary>The result for sizes that aren't known.</summary>
    const int Unknown = -1;

    public override BundlerLoadingProgressReport GetLoadingProgress() => _downloads.Progress;

    /// <inheritdoc/>
    /// <remarks>The loading screen calls this in every frame, so it must be fast.</remarks>
    public override int GetLoadingBytesRemaining(string[] guids)
    {
        if (_assetList == null)
            return Unknown;
        long bytes = 0;
        foreach (var entry in GetAllBundlesForGuids(guids))
        {
            bool hasStarted = _singularLoadingTasks.ContainsKey(entry);
            bytes += hasStarted ? _downloads.BytesRemaining(entry) : entry.size;
        }
        return ToInt(bytes);
    }

    public override int GetTotalBytes(string[] guids) => _assetList == null ? Unknown : ToInt(GetAllBundlesForGuids(guids).Sum(entry => (long)entry.size));

    public override int GetTotalBytesToLoad(string[] guids, out int bundles)
    {
        bundles = 0;
        if (_assetList == null)
            return Unknown;
        BundlerAssetList.Entry[] missing = [.. GetAllBundlesForGuids(guids)
            .Where(entry => !entry.preload && !_folders.IsFileInBuild(entry) && !_folders.IsFileInCache(entry))];
        bundles = missing.Length;
        return ToInt(missing.Sum(entry => (long)entry.size));
    }

    public override int UnloadBundles(IEnumerable<string> guids)
    {
        if (_assetList == null)
            return 0;
        var unneeded = GetUnneededBundles(guids.ToHashSet());
        if (unneeded.Count == 0)
            return 0;

        long before = GC.GetTotalMemory(forceFullCollection: false);
        foreach (var entry in unneeded)
            Unload(entry);
        // Without a garbage collection in the meantime, the difference can even be negative.
        long freed = before - GC.GetTotalMemory(forceFullCollection: false);
        Log.Info($"Bundles unloaded: {string.Join(", ", unneeded.Select(entry => entry.alias))}; {freed / 1024} kb freed");
        return freed >= 1 ? ToInt(freed) : Unknown;
    }

    /// <summary>Returns the loaded bundles that are no longer needed if nobody uses the given assets.</summary>
    HashSet<BundlerAssetList.Entry> GetUnneededBundles(HashSet<string> guids)
    {
        var unneeded = _singularLoadingTasks.Where(load => load.Value.IsCompleted).Select(load => load.Key).ToHashSet();
        foreach (var (entry, load) in _loadingTasks)
        {
            // A bundle that is still loading, or that contains other assets, stays open together with its dependencies.
            bool isNeeded = !load.IsCompleted || !entry.guids.All(guids.Contains);
            if (isNeeded)
                unneeded.ExceptWith(GetDependencies(entry).Append(entry));
        }
        return unneeded;
    }

    void Unload(BundlerAssetList.Entry entry)
    {
        _singularLoadingTasks.Remove(entry, out var load);
        _loadingTasks.Remove(entry);
        foreach (string guid in entry.guids)
            _assetLoadingTasks.Remove(guid);
        // If the load has failed, there is nothing to unload. Removing its task allows another attempt.
        if (load is { IsCompletedSuccessfully: true })
            load.Result.Unload();
    }

    /// <summary>Returns the bundles that contain the given assets, and their dependencies. Throws if no bundle contains one of the assets.</summary>
    /// <remarks>Without guids, returns all bundles that have started to load. The loading screen uses this to show the progress of all downloads.</remarks>
    IReadOnlyCollection<BundlerAssetList.Entry> GetAllBundlesForGuids(string[] guids) => guids.Length == 0
        ? _singularLoadingTasks.Keys
        : guids.Select(_assetList!.GetFromGuid).SelectMany(entry => GetDependencies(entry).Prepend(entry)).ToHashSet();

    static int ToInt(long bytes) => (int)Math.Min(bytes, int.MaxValue);
}
