namespace Corvane;

/// <summary>Limits how many requests run at the same time. Further ones wait for their turn, in their order.</summary>
/// <remarks>Each bundle has at most one request. If that fails, the bundle may get a new one, for example to another server.</remarks>
sealed class RequestQueue : IDisposable
{
    readonly Dictionary<BundlerAssetList.Entry, WebDownload> _activeWebRequests = [];

    /// <summary>The bundles that wait for their turn. The tasks complete when it comes.</summary>
    readonly OrderedDictionary<BundlerAssetList.Entry, TaskCompletionSource> _waiting = [];

    readonly StallWatch _stallWatch;

    /// <summary>The maximum number of simultaneous requests. Failures lower it.</summary>
    int _requestLimit;

    public RequestQueue(DownloadSettings settings)
    {
        _requestLimit = settings.requestLimit;
        _stallWatch = new(_activeWebRequests, settings.progressTimeout);
    }

    /// <summary>The running request of each bundle.</summary>
    public IReadOnlyDictionary<BundlerAssetList.Entry, WebDownload> ActiveWebRequests => _activeWebRequests;

    bool RequestLimitReached => _activeWebRequests.Count >= _requestLimit;

    public bool IsWaiting(BundlerAssetList.Entry entry) => _waiting.ContainsKey(entry);

    /// <summary>Runs a download as soon as the limit allows it.</summary>
    /// <param name="request">The request that the download sends. It counts as running until the download has ended.</param>
    /// <param name="download">Sends the request and handles the result. Fails with a <see cref="BundleIOException"/> if the bundle hasn't arrived.</param>
    public async Task Run(BundlerAssetList.Entry entry, WebDownload request, Func<Task> download)
    {
        if (RequestLimitReached)
            await WaitForTurn(entry);
        _activeWebRequests[entry] = request;
        _stallWatch.StartTimeoutTimer().Forget();
        try
        {
            await download();
        }
        catch (BundleIOException)
        {
            LowerLimit(entry);
            throw;
        }
        finally
        {
            _activeWebRequests.Remove(entry);
        }
    }

    /// <summary>Continues the first waiting request, unless the limit is reached. Call this when a bundle needs no further request.</summary>
    /// <remarks><see cref="Run"/> doesn't do this itself. So if the limit is 1, a failed bundle tries the next server before others get their turn.</remarks>
    public void StartNext()
    {
        if (RequestLimitReached || _waiting.Count == 0)
            return;
        var turn = _waiting.GetAt(0).Value;
        _waiting.RemoveAt(0);
        // This continues the waiting request at once, so no other one can take its turn.
        turn.SetResult();
    }

    /// <summary>Aborts all running requests. Those that are still waiting fail with an exception.</summary>
    public void Dispose()
    {
        _stallWatch.Dispose();
        // Copies, because requests may be removed at once.
        foreach (var request in _activeWebRequests.Values.ToArray())
            request.Abort();
        TaskCompletionSource[] turns = [.. _waiting.Values];
        _waiting.Clear();
        foreach (var turn in turns)
            turn.SetException(BundlerProviderRegular.CreateDisposedException());
    }

    Task WaitForTurn(BundlerAssetList.Entry entry)
    {
        var turn = new TaskCompletionSource();
        _waiting.Add(entry, turn);
        return turn.Task;
    }

    /// <summary>Lowers the limit for simultaneous requests by one, if it is reached. Called after a failure, because the connection may be too slow.</summary>
    void LowerLimit(BundlerAssetList.Entry entry)
    {
        if (!RequestLimitReached || _requestLimit <= 1)
            return;
        Log.Warning($"Decrease request limit on fail {entry} (active: {_activeWebRequests.Count}; limit: {_requestLimit})");
        _requestLimit--;
    }
}
