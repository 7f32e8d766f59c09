namespace Corvane;

/// <summary>Finds bundles by the guids of their assets, and loads them together with the bundles on which they depend.</summary>
/// <param name="assetList">The list of all bundles. Its <see cref="BundlerAssetList.Initialize"/> must have been called.</param>
/// <param name="loadSingleBundleRaw">Opens the file of one bundle.</param>
sealed class ListedBundles(BundlerAssetList assetList, Func<BundlerAssetList.Entry, Task<Bundle>> loadSingleBundleRaw)
{
    public BundleTasks Tasks { get; } = new(loadSingleBundleRaw, assetList.GetDependencies);

    public bool Contains(string guid) => assetList.Contains(guid);

    /// <summary>Loads the bundle that contains an asset. Throws if no bundle contains the asset.</summary>
    public async Task<Bundle> Load(string guid, LabeledLog? log)
    {
        var entry = assetList.GetFromGuid(guid);
        using (log?.LogLabel("LoadBundle", GetLogMessage(guid, entry)))
            return await Tasks.LoadBundleWithDependencies(entry);
    }

    /// <summary>Keeps the bundle of an asset open even if all bundles that depend on it are unloaded. Does nothing if the bundle isn't open.</summary>
    public void MarkUsed(string guid)
    {
        if (!Contains(guid))
            return;
        var entry = assetList.GetFromGuid(guid);
        // Bundles with a task of their own aren't unloaded as dependencies.
        if (Tasks.HasStarted(entry))
            Tasks.LoadBundleWithDependencies(entry).Forget();
    }

    /// <summary>Returns the bundles that contain the given assets, and their dependencies. Throws if no bundle contains one of the assets.</summary>
    /// <remarks>Without guids, returns all bundles that have started to load. The loading screen uses this to show the progress of all downloads.</remarks>
    public IReadOnlyCollection<BundlerAssetList.Entry> GetAllBundlesForGuids(string[] guids) => guids.Length == 0
        ? Tasks.Started
        : guids.Select(assetList.GetFromGuid).SelectMany(entry => assetList.GetDependencies(entry).Prepend(entry)).ToHashSet();

    /// <summary>Returns what the log says about the load of an asset: its bundle, and the other bundles for which the load must wait.</summary>
    string GetLogMessage(string guid, BundlerAssetList.Entry entry)
    {
        string message = $"{entry}; size: {BundlerUtils.SizeToString(entry.size)}; guid: {guid}";
        BundlerAssetList.Entry[] waitedFor = [.. assetList.GetDependencies(entry).Where(other => !Tasks.HasEnded(other))];
        return waitedFor.Length == 0 ? message : $"{message}; dependencies ({waitedFor.Length}): {string.Join<BundlerAssetList.Entry>(", ", waitedFor)}";
    }
}
