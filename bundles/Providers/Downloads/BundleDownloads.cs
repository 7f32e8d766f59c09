namespace Corvane;

/// <summary>Brings bundles from servers into the cache: a limited number at a time, from the next address when one fails.</summary>
sealed class BundleDownloads(BundleFolders folders, string[] externalPaths, DownloadSettings settings) : IDisposable
{
    /// <summary>Nobody knows how long the manifest is before it is there.</summary>
    const int LongestManifest = 1 << 25;

    readonly Dictionary<BundlerAssetList.Entry, WebDownload> _activeWebRequests = [];
    readonly Dictionary<BundlerAssetList.Entry, long> _previousDownloadedBytes = [];
    readonly Queue<TaskCompletionSource> _requestQueue = [];
    readonly HashSet<BundlerAssetList.Entry> _waiting = [];
    int _requestLimit = settings.requestLimit;
    ulong _downloadCompletedBytes;
    bool _timeoutRunning, _disposed;

    /// <summary>A sound file is in the cache. The number is the seconds that its request took.</summary>
    public event Action<BundlerAssetList.Entry, double>? Downloaded;

    public bool HasSources => externalPaths.Length > 0;

    bool RequestLimitReached => _activeWebRequests.Count >= _requestLimit;

    public BundlerLoadingProgressReport Progress
    {
        get
        {
            var (loaded, remaining) = (_downloadCompletedBytes, 0ul);
            foreach (var (entry, request) in _activeWebRequests)
            {
                long bytes = request.DownloadedBytes;
                loaded += (ulong)bytes;
                remaining += (ulong)Math.Max(0, entry.size - bytes);
            }
            return new(loaded, remaining, _activeWebRequests.Count);
        }
    }

    /// <summary>0 for a bundle that nobody downloads.</summary>
    public long BytesRemaining(BundlerAssetList.Entry entry) =>
        _activeWebRequests.TryGetValue(entry, out var request) ? Math.Max(0, entry.size - request.DownloadedBytes) : _waiting.Contains(entry) ? entry.size : 0;

    /// <summary>Ends when the bundle's file is in the cache and sound.</summary>
    /// <exception cref="BundleIOException">No address had it, however often it was asked.</exception>
    public async Task LoadExternalToCache(BundlerAssetList.Entry entry)
    {
        try
        {
            (bool isInvalid, string error) = (false, "");
            for (int attempt = 1; attempt <= settings.requestTryCount; attempt++)
                using (BundleLog.Load(entry, $"try from web {attempt}"))
                    foreach (string location in externalPaths)
                    {
                        if (await TryLoad(entry, location) is not { } failure)
                            return;
                        (isInvalid, error) = failure;
                        LowerLimit(entry);
                        _activeWebRequests.Remove(entry);
                    }
            throw isInvalid
                ? new BundleIOException(BundleErrorType.InvalidBundle, $"Downloaded bundle file {entry} is invalid")
                : new BundleIOException(BundleErrorType.FailedLoadBundle, $"Downloading bundle file {entry} failed: {error}");
        }
        finally
        {
            _activeWebRequests.Remove(entry);
            if (!RequestLimitReached && _requestQueue.TryDequeue(out var next))
                next.SetResult();
        }
    }

    /// <summary>Ends all downloads. Those that wait fail, as do those that would go on with the next address.</summary>
    public void Dispose()
    {
        _disposed = true;
        foreach (var request in _activeWebRequests.Values)
            request.Abort();
        while (_requestQueue.TryDequeue(out var waiting))
            waiting.SetException(BundlerProviderRegular.Disposed());
    }

    /// <summary>Null when it went well. What arrives lies beside the cached files until it is known to be sound, so nobody ever sees half of it.</summary>
    async Task<(bool IsInvalid, string Error)?> TryLoad(BundlerAssetList.Entry entry, string location)
    {
        string beside = folders.GetPathBeside(entry);
        using var request = new WebDownload(location + entry, beside, entry.size > 0 ? entry.size : LongestManifest, settings.hardTimeout);
        await WaitForTurn(entry);
        _activeWebRequests[entry] = request;
        // What another server gave of it before says nothing about this one.
        _previousDownloadedBytes.Remove(entry);
        if (!_timeoutRunning)
            StartTimeoutTimer().Forget();
        try
        {
            using var timing = BundleLog.Load(entry, $"from web {location}{entry}");
            var time = System.Diagnostics.Stopwatch.StartNew();
            bool isThere = await request.Send();
            double seconds = time.Elapsed.TotalSeconds;
            ThrowIfDisposed();
            if (!isThere)
                return (false, request.Error);
            if (!await folders.IsSound(beside, entry))
                return (true, "");
            folders.MoveToCache(beside, entry);
            _downloadCompletedBytes += (ulong)request.DownloadedBytes;
            _activeWebRequests.Remove(entry);
            Downloaded?.Invoke(entry, seconds);
            return null;
        }
        finally
        {
            if (File.Exists(beside))
                SafeFile.Delete(beside);
        }
    }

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
            throw BundlerProviderRegular.Disposed();
    }

    /// <summary>A line that is too narrow for so many requests lets some of them fail.</summary>
    void LowerLimit(BundlerAssetList.Entry entry)
    {
        if (!RequestLimitReached || _requestLimit <= 1)
            return;
        Log.Warning($"Decrease request limit on fail {entry} (active: {_activeWebRequests.Count}; limit: {_requestLimit})");
        _requestLimit--;
    }

    /// <summary>Gives up requests that get nothing for a whole period. By the real time: that of frames can run ahead of the network's.</summary>
    async Task StartTimeoutTimer()
    {
        _timeoutRunning = true;
        while (true)
        {
            await Task.Delay(TimeSpan.FromSeconds(settings.progressTimeout));
            if (_disposed || _activeWebRequests.Count == 0)
                break;
            foreach (var (entry, request) in _activeWebRequests)
                if (!request.IsDone && _previousDownloadedBytes.TryGetValue(entry, out long before) && before == request.DownloadedBytes)
                    request.Abort();
            _previousDownloadedBytes.Clear();
            foreach (var (entry, request) in _activeWebRequests)
                if (!request.IsDone)
                    _previousDownloadedBytes[entry] = request.DownloadedBytes;
        }
        _previousDownloadedBytes.Clear();
        _timeoutRunning = false;
    }
}
