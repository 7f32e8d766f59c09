namespace Corvane;

/// <summary>Downloads bundles from servers into the cache. If a server fails, the next one is tried.</summary>
/// <remarks>Only for the main thread. The caller must not start a second download of a bundle before the first one has ended.</remarks>
/// <param name="externalPaths">The addresses of the servers, each with a slash at the end. The name of a bundle's file is appended.</param>
sealed class BundleDownloads(BundleFolders folders, string[] externalPaths, DownloadSettings settings) : IDisposable
{
    /// <summary>The maximum size of the asset list in bytes. Its entry has the size 0, because the exact size isn't known before the download.</summary>
    const int LongestManifest = 1 << 25;

    readonly RequestQueue _requestQueue = new(settings);
    ulong _downloadCompletedBytes;
    bool _disposed;

    /// <summary>Raised when a bundle was downloaded, verified and moved to the cache. The number is the duration of the request in seconds.</summary>
    public event Action<BundlerAssetList.Entry, double>? Downloaded;

    public bool HasSources => externalPaths.Length > 0;

    public BundlerLoadingProgressReport Progress
    {
        get
        {
            ulong loaded = _downloadCompletedBytes, remaining = 0;
            foreach (var (entry, request) in _requestQueue.ActiveWebRequests)
            {
                long bytes = request.DownloadedBytes;
                loaded += (ulong)bytes;
                remaining += (ulong)Math.Max(0, entry.size - bytes);
            }
            return new(loaded, remaining, _requestQueue.ActiveWebRequests.Count);
        }
    }

    /// <summary>Returns how many bytes of a bundle must still be downloaded, or 0 if the bundle isn't being downloaded.</summary>
    public long BytesRemaining(BundlerAssetList.Entry entry)
    {
        if (_requestQueue.ActiveWebRequests.TryGetValue(entry, out var request))
            return Math.Max(0, entry.size - request.DownloadedBytes);
        return _requestQueue.IsWaiting(entry) ? entry.size : 0;
    }

    /// <summary>Downloads a bundle into the cache and verifies it. Tries one server after the other, and then all of them again.</summary>
    /// <exception cref="BundleIOException">No server has delivered a valid file.</exception>
    public async Task LoadExternalToCache(BundlerAssetList.Entry entry)
    {
        try
        {
            await LoadFromAnyServer(entry);
        }
        finally
        {
            _requestQueue.StartNext();
        }
    }

    /// <summary>Aborts all downloads, including those that are still waiting. Their tasks fail with an exception.</summary>
    public void Dispose()
    {
        _disposed = true;
        _requestQueue.Dispose();
    }

    async Task LoadFromAnyServer(BundlerAssetList.Entry entry)
    {
        var failure = CreateFailure(entry, "No server was asked");
        for (int attempt = 1; attempt <= settings.requestTryCount; attempt++)
        {
            using var timing = BundleLog.Load(entry, $"try from web {attempt}");
            foreach (string location in externalPaths)
            {
                try
                {
                    await Load(entry, location + entry);
                    return;
                }
                catch (BundleIOException exception)
                {
                    failure = exception;
                }
            }
        }
        throw failure;
    }

    /// <summary>Downloads a bundle from one server into the cache, as soon as the number of simultaneous requests allows it.</summary>
    /// <exception cref="BundleIOException">The server hasn't delivered a valid file, but another one may.</exception>
    async Task Load(BundlerAssetList.Entry entry, string address)
    {
        ThrowIfDisposed();
        string path = folders.GetDownloadPath(entry);
        using var request = new WebDownload(address, path, entry.size > 0 ? entry.size : LongestManifest, settings.hardTimeout);
        await _requestQueue.Run(entry, request, async () =>
        {
            using var timing = BundleLog.Load(entry, $"from web {address}");
            await Receive(entry, request, path);
        });
        _downloadCompletedBytes += (ulong)request.DownloadedBytes;
        Downloaded?.Invoke(entry, request.Duration.TotalSeconds);
    }

    /// <summary>Sends the request, and moves the file to the cache after it has been verified. So the cache never contains an incomplete bundle.</summary>
    /// <param name="path">The temporary path to which the request writes the file.</param>
    async Task Receive(BundlerAssetList.Entry entry, WebDownload request, string path)
    {
        try
        {
            bool hasArrived = await request.Send();
            // Dispose has aborted the request. No other server should be tried then.
            ThrowIfDisposed();
            if (!hasArrived)
                throw CreateFailure(entry, request.Error);
            bool isValid = await folders.IsValid(path, entry);
            if (!isValid)
                throw new BundleIOException(BundleErrorType.InvalidBundle, $"Downloaded bundle file {entry} is invalid");
            await folders.MoveToCache(path, entry);
        }
        finally
        {
            // A failed download can leave an incomplete file.
            if (File.Exists(path))
                await Task.Run(() => SafeFile.Delete(path));
        }
    }

    static BundleIOException CreateFailure(BundlerAssetList.Entry entry, string error) =>
        new(BundleErrorType.FailedLoadBundle, $"Downloading bundle file {entry} failed: {error}");

    void ThrowIfDisposed()
    {
        if (_disposed)
            throw BundlerProviderRegular.CreateDisposedException();
    }
}
