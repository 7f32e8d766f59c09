namespace Corvane;

/// <summary>Aborts requests that no longer receive data, so that the next server can be tried.</summary>
/// <param name="activeWebRequests">The current request of each bundle. The owner adds and removes them.</param>
/// <param name="progressTimeout">The seconds between two checks. A request without new data in this time is aborted.</param>
sealed class StallWatch(IReadOnlyDictionary<BundlerAssetList.Entry, WebDownload> activeWebRequests, float progressTimeout) : IDisposable
{
    /// <summary>How many bytes each request had received at the last check.</summary>
    /// <remarks>The bundle can't be the key. Otherwise, its next request could seem stalled, although it has just begun.</remarks>
    readonly Dictionary<WebDownload, long> _previousDownloadedBytes = [];

    bool _timeoutRunning, _disposed;

    /// <summary>Checks the requests at regular intervals until there are none. Does nothing if such checks are already running.</summary>
    /// <remarks>The seconds are measured in real time. The game's clock can be faster, for example in tests, and would then abort good requests.</remarks>
    public async Task StartTimeoutTimer()
    {
        if (_timeoutRunning)
            return;
        _timeoutRunning = true;
        while (true)
        {
            await Task.Delay(TimeSpan.FromSeconds(progressTimeout));
            if (_disposed || activeWebRequests.Count == 0)
                break;
            AbortStalledRequests();
        }
        _previousDownloadedBytes.Clear();
        _timeoutRunning = false;
    }

    public void Dispose() => _disposed = true;

    void AbortStalledRequests()
    {
        // A copy, because the next server may be tried at once.
        foreach (var request in activeWebRequests.Values.ToArray())
        {
            bool isStalled = !request.IsDone && _previousDownloadedBytes.TryGetValue(request, out long before) && before == request.DownloadedBytes;
            if (isStalled)
                request.Abort();
        }
        _previousDownloadedBytes.Clear();
        foreach (var request in activeWebRequests.Values)
            if (!request.IsDone)
                _previousDownloadedBytes[request] = request.DownloadedBytes;
    }
}
