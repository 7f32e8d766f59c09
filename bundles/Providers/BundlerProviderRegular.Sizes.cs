namespace Corvane;

// Sizes of bundles, progress of downloads, and unloading.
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
            bool hasStarted = _bundleTasks.HasStarted(entry);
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
        var unneeded = _bundleTasks.GetUnneeded(guids.ToHashSet());
        if (unneeded.Count == 0)
            return 0;

        long before = GC.GetTotalMemory(forceFullCollection: false);
        foreach (var entry in unneeded)
            Unload(entry);
        // This is a rough value and can be negative, because other code uses memory at the same time.
        long freed = before - GC.GetTotalMemory(forceFullCollection: false);
        Log.Info($"Bundles unloaded: {string.Join(", ", unneeded.Select(entry => entry.alias))}; {freed / 1024} kb freed");
        return freed >= 1 ? ToInt(freed) : Unknown;
    }

    void Unload(BundlerAssetList.Entry entry)
    {
        var bundle = _bundleTasks.Remove(entry);
        _assetTasks.Remove(entry);
        bundle?.Unload();
    }

    /// <summary>Returns the bundles that contain the given assets, and their dependencies. Throws if no bundle contains one of the assets.</summary>
    /// <remarks>Without guids, returns all bundles that have started to load. The loading screen uses this to show the progress of all downloads.</remarks>
    IReadOnlyCollection<BundlerAssetList.Entry> GetAllBundlesForGuids(string[] guids) => guids.Length == 0
        ? _bundleTasks.Started
        : guids.Select(_assetList!.GetFromGuid).SelectMany(entry => GetDependencies(entry).Prepend(entry)).ToHashSet();

    static int ToInt(long bytes) => (int)Math.Min(bytes, int.MaxValue);
}
