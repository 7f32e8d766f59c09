namespace Corvane;

/// <summary>Loads the list of all bundles at the start of the game, and finds those that the game needs at once.</summary>
/// <param name="deviceProvider">Returns the free space on the device. With null, the space isn't checked.</param>
/// <param name="loadSingleBundleRaw">Opens the file of a bundle, and downloads it first if it is missing.</param>
sealed class StartBundles(BundleFolders folders, IDeviceProvider? deviceProvider, Func<BundlerAssetList.Entry, Task<Bundle>> loadSingleBundleRaw)
{
    /// <param name="manifestHash">The hash of the bundle with the asset list. Null or empty stands for the one that came with the game.</param>
    /// <returns>The list of all bundles, and the bundles to load now.</returns>
    public async Task<(BundlerAssetList AssetList, IReadOnlyList<BundlerAssetList.Entry> ToLoad)> Find(string? manifestHash)
    {
        folders.Open();
        string hash = string.IsNullOrWhiteSpace(manifestHash) ? ReadLocalHash() : manifestHash;
        var listEntry = BundlerAssetList.GetManifestEntry(hash);
        var assetList = await LoadAssetList(listEntry);

        // The cache is purged first, because its old files take space that the missing bundles may need.
        folders.PurgeCache(assetList, listEntry);
        var missing = await FindMissingBundles(assetList);
        CheckFreeSpace(missing);

        // Bundles to "include" only have to be on the device, so they are loaded only if they are missing.
        List<BundlerAssetList.Entry> toLoad = [.. assetList.Initialize(), .. missing.Where(entry => entry.include && !entry.preload)];
        LogBundles(missing, toLoad);
        return (assetList, toLoad);
    }

    string ReadLocalHash()
    {
        string hash = folders.GetStreamingFile("hash");
        Log.Info("Use local manifest hash: " + hash);
        return hash;
    }

    async Task<BundlerAssetList> LoadAssetList(BundlerAssetList.Entry entry)
    {
        var bundle = await loadSingleBundleRaw(entry);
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
            // The cause is only for the log. The player sees the number of the error type below.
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
            if (folders.IsFileInBuild(entry))
                continue;
            bool isInCache = folders.IsFileInCache(entry) && await folders.IsCachedFileValid(entry);
            if (isInCache)
                continue;
            await folders.DeleteFromCache(entry);
            missing.Add(entry);
        }
        return missing;
    }

    /// <summary>Throws if the device hasn't enough space for all missing bundles.</summary>
    void CheckFreeSpace(List<BundlerAssetList.Entry> missing)
    {
        long needed = SizeOf(missing);
        if (deviceProvider?.GetAvailableSpace() is { } available && available < (ulong)needed)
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
}
