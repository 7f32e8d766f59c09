namespace Corvane;

/// <summary>Opens the files of bundles: from the game's own folder, otherwise from the cache, otherwise from a server.</summary>
sealed class BundleOpener(BundleFolders folders, BundleDownloads downloads) : IDisposable
{
    bool _disposed;

    /// <summary>Opens the file of one bundle, without the bundles on which it depends.</summary>
    /// <exception cref="BundleIOException">No valid file was found.</exception>
    public async Task<Bundle> Open(BundlerAssetList.Entry entry)
    {
        using var timing = BundleLog.Load(entry);
        return await LoadFromBuild(entry) ?? await LoadFromCache(entry) ?? await LoadFromServer(entry);
    }

    /// <summary>Aborts all downloads. From then on, no bundle can be opened. Bundles that are already open stay open.</summary>
    public void Dispose()
    {
        _disposed = true;
        downloads.Dispose();
    }

    public void ThrowIfDisposed()
    {
        if (_disposed)
            throw BundlerProviderRegular.CreateDisposedException();
    }

    async Task<Bundle?> LoadFromBuild(BundlerAssetList.Entry entry)
    {
        if (!folders.IsFileInBuild(entry))
            return null;
        var bundle = await TryOpen(entry, folders.GetStreamingPath(entry), "from file");
        // A copy in the cache is no longer needed.
        if (bundle != null)
            await folders.DeleteFromCache(entry);
        return bundle;
    }

    async Task<Bundle?> LoadFromCache(BundlerAssetList.Entry entry)
    {
        if (!folders.IsFileInCache(entry))
            return null;
        bool isValid = await folders.IsCachedFileValid(entry);
        var bundle = isValid ? await TryOpen(entry, folders.GetCachePath(entry), "from cache") : null;
        if (bundle == null)
        {
            Log.Warning($"Cached bundle file {entry} is invalid, deleting");
            await folders.DeleteFromCache(entry);
        }
        return bundle;
    }

    async Task<Bundle> LoadFromServer(BundlerAssetList.Entry entry)
    {
        if (!downloads.HasSources)
            throw new BundleIOException(BundleErrorType.NoBundle, $"There is no local bundle file {entry} and no network source");
        await downloads.LoadExternalToCache(entry);
        return await TryOpen(entry, folders.GetCachePath(entry), "from cache")
            ?? throw new BundleIOException(BundleErrorType.FailedLoadBundle, $"Downloading bundle file {entry} failed");
    }

    /// <summary>Opens a bundle file. Returns null if the file isn't a valid bundle.</summary>
    /// <param name="source">Where the file comes from, for the log.</param>
    async Task<Bundle?> TryOpen(BundlerAssetList.Entry entry, string path, string source)
    {
        using var timing = BundleLog.Load(entry, $"{source} {path}");
        ThrowIfDisposed();
        var bundle = await Bundle.LoadAsync(path);
        // If the provider was replaced in the meantime, its other bundles are already unloaded. This bundle must be unloaded, too.
        if (_disposed)
            bundle?.Unload();
        ThrowIfDisposed();
        return bundle;
    }
}
