namespace Corvane;

/// <summary>Downloads bundles from servers into the cache, with a limited number of simultaneous requests. If a server fails, the next one is tried.</summary>
/// <remarks>Only for the main thread. The caller must not start a second download of a bundle before the first one has ended.</remarks>
sealed class BundleDownloads : IDisposable
{
    /// <summary>The maximum size of the asset list in bytes. Its entry has the size 0, because the exact size isn't known before the download.</summary>
    const int LongestManifest = 1 << 25;

    readonly BundleFolders _folders;
    readonly string[] _externalPaths;
    readonly DownloadSettings _settings;
    readonly StallWatch _stallWatch;

    /// <summary>The current request of each bundle. A failed one stays until the next server is tried.</summary>
    readonly Dictionary<BundlerAssetList.Entry, WebDownload> _activeWebRequests = [];

    /// <summary>Downloads that wait until another one ends, in their order.</summary>
    readonly Queue<TaskCompletionSource> _requestQueue = [];

    /// <summary>The bundles that wait for their download to begin.</summary>
    readonly HashSet<BundlerAssetList.Entry> _waiting = [];

    /// <summary>The maximum number of simultaneous requests. Failures lower it.</summary>
    int _requestLimit;

    ulong _downloadCompletedBytes;
    bool _disposed;

    public BundleDownloads(BundleFolders folders, string[] externalPaths, DownloadSettings settings)
    {
        _folders = folders;
        _externalPaths = externalPaths;
        _settings = settings;
        _stallWatch = new(_activeWebRequests, settings.progressTimeout);
        _requestLimit = settings.requestLimit;
    }

    /// <summary>Raised when a bundle was downloaded, verified and moved to the cache. The number is the duration of the request in seconds.</summary>
    public event Action<BundlerAssetList.Entry, double>? Downloaded;

    public bool HasSources => _externalPaths.Length > 0;

    bool RequestLimitReached => _activeWebRequests.Count >= _requestLimit;

    public BundlerLoadingProgressReport Progress
    {
        get
        {
            ulong loaded = _downloadCompletedBytes, remaining = 0;
            foreach (var (entry, request) in _activeWebRequests)
            {
                long bytes = request.DownloadedBytes;
                loaded += (ulong)bytes;
                remaining += (ulong)Math.Max(0, entry.size - bytes);
            }
            return new(loaded, remaining, _activeWebRequests.Count);
        }
    }

    /// <summary>Returns how many bytes of a bundle must still be downloaded, or 0 if the bundle isn't being downloaded.</summary>
    public long BytesRemaining(BundlerAssetList.Entry entry)
    {
        if (_activeWebRequests.TryGetValue(entry, out var request))
            return Math.Max(0, entry.size - request.DownloadedBytes);
        return _waiting.Contains(entry) ? entry.size : 0;
    }

    /// <summary>Downloads a bundle into the cache and verifies it. If that fails, tries the other servers, and then all of them again.</summary>
    /// <exception cref="BundleIOException">No server has delivered a valid file.</exception>
    public async Task LoadExternalToCache(BundlerAssetList.Entry entry)
    {
        try
        {
            var failure = CreateFailure(entry, "");
            for (int attempt = 1; attempt <= _settings.requestTryCount; attempt++)
            {
                using var timing = BundleLog.Load(entry, $"try from web {attempt}");
                foreach (string location in _externalPaths)
                {
                    var error = await TryLoad(entry, location);
                    if (error == null)
                        return;
                    failure = error;
                    LowerLimit(entry);
                    _activeWebRequests.Remove(entry);
                }
            }
            throw failure;
        }
        finally
        {
            _activeWebRequests.Remove(entry);
            // SetResult continues the waiting download at once, so no other one can take its turn.
            if (!RequestLimitReached && _requestQueue.TryDequeue(out var next))
                next.SetResult();
        }
    }

    /// <summary>Aborts all downloads, including those that are still waiting. Their tasks fail with an exception.</summary>
    public void Dispose()
    {
        _disposed = true;
        _stallWatch.Dispose();
        // A copy, because aborted requests may be removed at once.
        foreach (var request in _activeWebRequests.Values.ToArray())
            request.Abort();
        while (_requestQueue.TryDequeue(out var waiting))
            waiting.SetException(BundlerProviderRegular.CreateDisposedException());
    }

    static BundleIOException CreateFailure(BundlerAssetList.Entry entry, string error) =>
        new(BundleErrorType.FailedLoadBundle, $"Downloading bundle file {entry} failed: {error}");

    /// <summary>Tries to download a bundle from one server. Returns null if that succeeded, otherwise the error to throw after the last attempt.</summary>
    /// <remarks>The file gets its final name only after it has been verified. So the cache never contains an incomplete bundle.</remarks>
    async Task<BundleIOException?> TryLoad(BundlerAssetList.Entry entry, string location)
    {
        string path = _folders.GetDownloadPath(entry);
        using var request = new WebDownload(location + entry, path, entry.size > 0 ? entry.size : LongestManifest, _settings.hardTimeout);
        await WaitForTurn(entry);
        _activeWebRequests[entry] = request;
        _stallWatch.StartTimeoutTimer().Forget();
        try
        {
            using var timing = BundleLog.Load(entry, $"from web {location}{entry}");
            var time = System.Diagnostics.Stopwatch.StartNew();
            bool hasArrived = await request.Send();
            double seconds = time.Elapsed.TotalSeconds;
            ThrowIfDisposed();
            if (!hasArrived)
                return CreateFailure(entry, request.Error);
            bool isValid = await _folders.IsValid(path, entry);
            if (!isValid)
                return new(BundleErrorType.InvalidBundle, $"Downloaded bundle file {entry} is invalid");
            await _folders.MoveToCache(path, entry);
            _downloadCompletedBytes += (ulong)request.DownloadedBytes;
            _activeWebRequests.Remove(entry);
            Downloaded?.Invoke(entry, seconds);
            return null;
        }
        finally
        {
            if (File.Exists(path))
                await Task.Run(() => SafeFile.Delete(path));
        }
    }

    /// <summary>Waits until the limit allows another request.</summary>
    async Task WaitForTurn(BundlerAssetList.Entry entry)
    {
        ThrowIfDisposed();
        if (!RequestLimitReached)
            return;
        var waiting = new TaskCompletionSource();
        _requestQueue.Enqueue(waiting);
        _waiting.Add(entry);
        try
        {
            await waiting.Task;
        }
        finally
        {
            _waiting.Remove(entry);
        }
    }

    void ThrowIfDisposed()
    {
        if (_disposed)
            throw BundlerProviderRegular.CreateDisposedException();
    }

    /// <summary>Allows one request fewer at the same time. Called after a failure, because the connection may be too slow.</summary>
    void LowerLimit(BundlerAssetList.Entry entry)
    {
        if (!RequestLimitReached || _requestLimit <= 1)
            return;
        Log.Warning($"Decrease request limit on fail {entry} (active: {_activeWebRequests.Count}; limit: {_requestLimit})");
        _requestLimit--;
    }
}
