namespace Corvane;

// Unloads bundles, and estimates how much memory that frees.
// An entry is the description of a bundle in the asset list. The bundle itself exists only while it is open.
public partial class BundlerProviderRegular
{
    /// <inheritdoc/>
    /// <returns>The estimated number of bytes that became free, <see cref="Unknown"/> if the estimate isn't positive, or 0 if nothing was unloaded.</returns>
    public override int UnloadBundles(IEnumerable<string> guids)
    {
        if (_bundles == null)
            return 0;
        var unneeded = _bundles.Tasks.GetUnneeded(guids.ToHashSet());
        if (unneeded.Count == 0)
            return 0;

        long before = EstimateMemory();
        foreach (var entry in unneeded)
        {
            // Later requests must load the bundle and its assets again, not get them from the tasks of earlier loads.
            var bundle = _bundles.Tasks.Remove(entry);
            _assetTasks.Remove(entry);
            bundle?.Unload(); // Null if its load has failed
        }
        // Negative if other code has allocated more memory in the meantime.
        long freed = before - EstimateMemory();
        Log.Info($"Bundles unloaded: {string.Join(", ", unneeded.Select(entry => entry.alias))}; {freed / 1024} kb freed");
        return freed > 0 ? ToInt(freed) : Unknown;
    }

    /// <summary>Returns roughly how much memory is in use. An exact value would need a garbage collection, which would interrupt the game.</summary>
    static long EstimateMemory() => GC.GetTotalMemory(forceFullCollection: false);
}
