namespace Corvane;

/// <summary>Keeps the load of each bundle, so that simultaneous requests for a bundle share it, and decides which bundles can be unloaded.</summary>
/// <remarks>
/// A bundle can have two tasks: one for its own file, and one that also waits for the bundles on which it depends. Only bundles that are needed
/// themselves have the second one. All tasks stay here until their bundle is unloaded, even if they have failed.
/// </remarks>
/// <param name="loadSingleBundleRaw">Opens the file of a bundle.</param>
/// <param name="getDependencies">Returns all bundles on which a bundle depends, directly or indirectly.</param>
sealed class BundleTasks(Func<BundlerAssetList.Entry, Task<Bundle>> loadSingleBundleRaw,
    Func<BundlerAssetList.Entry, IEnumerable<BundlerAssetList.Entry>> getDependencies)
{
    /// <summary>The tasks that load a bundle without its dependencies.</summary>
    readonly Dictionary<BundlerAssetList.Entry, Task<Bundle>> _singularLoadingTasks = [];

    /// <summary>The tasks that load a bundle after its dependencies.</summary>
    readonly Dictionary<BundlerAssetList.Entry, Task<Bundle>> _loadingTasks = [];

    /// <summary>All bundles that have started to load.</summary>
    public IReadOnlyCollection<BundlerAssetList.Entry> Started => _singularLoadingTasks.Keys;

    public bool HasStarted(BundlerAssetList.Entry entry) => _singularLoadingTasks.ContainsKey(entry);

    /// <summary>Returns whether the load of a bundle has ended, successfully or not.</summary>
    public bool HasEnded(BundlerAssetList.Entry entry) => _singularLoadingTasks.GetValueOrDefault(entry) is { IsCompleted: true };

    /// <summary>Loads a bundle after all its dependencies. Further calls return the same task.</summary>
    public Task<Bundle> LoadBundleWithDependencies(BundlerAssetList.Entry entry)
    {
        if (_loadingTasks.TryGetValue(entry, out var known))
            return known;
        // All dependencies start to load here, one after another, but only those that take longer are awaited.
        Task[] pending = [.. getDependencies(entry).Select(LoadSingleBundleCached).Where(load => !load.IsCompleted)];
        var task = pending.Length == 0 ? LoadSingleBundleCached(entry) : LoadAfterOthers();
        _loadingTasks[entry] = task;
        return task;

        async Task<Bundle> LoadAfterOthers()
        {
            await Task.WhenAll(pending);
            return await LoadSingleBundleCached(entry);
        }
    }

    /// <summary>Returns the bundles that can be unloaded if the game no longer uses the given assets.</summary>
    /// <remarks>
    /// A bundle stays if it is still loading, or if it was requested itself and contains other assets. So do the bundles on which it depends.
    /// </remarks>
    public IReadOnlyCollection<BundlerAssetList.Entry> GetUnneeded(HashSet<string> guids)
    {
        var unneeded = _singularLoadingTasks.Where(load => load.Value.IsCompleted).Select(load => load.Key).ToHashSet();
        foreach (var (entry, load) in _loadingTasks)
        {
            bool isNeeded = !load.IsCompleted || !entry.guids.All(guids.Contains);
            if (isNeeded)
                unneeded.ExceptWith(getDependencies(entry).Append(entry));
        }
        return unneeded;
    }

    /// <summary>Forgets the tasks of a bundle, so that it can be loaded again. Returns the bundle, or null if its load has failed.</summary>
    public Bundle? Remove(BundlerAssetList.Entry entry)
    {
        _singularLoadingTasks.Remove(entry, out var load);
        _loadingTasks.Remove(entry);
        return load is { IsCompletedSuccessfully: true } ? load.Result : null;
    }

    /// <summary>Loads a bundle without its dependencies. Further calls return the same task.</summary>
    Task<Bundle> LoadSingleBundleCached(BundlerAssetList.Entry entry)
    {
        if (!_singularLoadingTasks.TryGetValue(entry, out var load))
            _singularLoadingTasks[entry] = load = loadSingleBundleRaw(entry);
        return load;
    }
}
