namespace Corvane;

// Unloads bundles, and estimates how much memory that frees.
public partial class BundlerProviderRegular
{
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
            var bundle = _bundles.Tasks.Remove(entry);
            _assetTasks.Remove(entry);
            bundle?.Unload();
        }
        long freed = before - EstimateMemory();
        Log.Info($"Bundles unloaded: {string.Join(", ", unneeded.Select(entry => entry.alias))}; {freed / 1024} kb freed");
        // Other code may have used more memory in the meantime. The result isn't 0 then, because 0 means that nothing was unloaded.
        return freed > 0 ? ToInt(freed) : Unknown;
    }

    /// <summary>Returns roughly how much memory is in use. An exact value would need a garbage collection, which would interrupt the game.</summary>
    static long EstimateMemory() => GC.GetTotalMemory(forceFullCollection: false);
}
