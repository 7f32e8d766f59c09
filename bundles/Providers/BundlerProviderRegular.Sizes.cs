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
        if (_bundles == null)
            return Unknown;
        long bytes = 0;
        foreach (var entry in _bundles.GetAllBundlesForGuids(guids))
        {
            bool hasStarted = _bundles.Tasks.HasStarted(entry);
            bytes += hasStarted ? _downloads.BytesRemaining(entry) : entry.size;
        }
        return ToInt(bytes);
    }

    public override int GetTotalBytes(string[] guids) =>
        _bundles == null ? Unknown : ToInt(_bundles.GetAllBundlesForGuids(guids).Sum(entry => (long)entry.size));

    public override int GetTotalBytesToLoad(string[] guids, out int bundles)
    {
        bundles = 0;
        if (_bundles == null)
            return Unknown;
        BundlerAssetList.Entry[] missing = [.. _bundles.GetAllBundlesForGuids(guids)
            .Where(entry => !entry.preload && !_folders.IsFileInBuild(entry) && !_folders.IsFileInCache(entry))];
        bundles = missing.Length;
        return ToInt(missing.Sum(entry => (long)entry.size));
    }

    public override int UnloadBundles(IEnumerable<string> guids)
    {
        if (_bundles == null)
            return 0;
        var unneeded = _bundles.Tasks.GetUnneeded(guids.ToHashSet());
        if (unneeded.Count == 0)
            return 0;

        long before = GC.GetTotalMemory(forceFullCollection: false);
        foreach (var entry in unneeded)
        {
            var bundle = _bundles.Tasks.Remove(entry);
            _assetTasks.Remove(entry);
            bundle?.Unload();
        }
        // This is a rough value and can be negative, because other code uses memory at the same time.
        long freed = before - GC.GetTotalMemory(forceFullCollection: false);
        Log.Info($"Bundles unloaded: {string.Join(", ", unneeded.Select(entry => entry.alias))}; {freed / 1024} kb freed");
        return freed >= 1 ? ToInt(freed) : Unknown;
    }

    static int ToInt(long bytes) => (int)Math.Min(bytes, int.MaxValue);
}
