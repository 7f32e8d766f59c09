namespace Corvane;

// Tells how large bundles are, and how much must still be downloaded.
public partial class BundlerProviderRegular
{
    /// <summary>The result if a size isn't known, for example because the list of bundles isn't loaded yet.</summary>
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

    static int ToInt(long bytes) => (int)Math.Min(bytes, int.MaxValue);
}
