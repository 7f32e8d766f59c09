namespace Corvane.Network;

/// <summary>The requests that wait to be sent, and those that wait for a response. Both lists are in the order of the calls.</summary>
sealed class PendingRequests
{
    /// <summary>The requests that were sent, with their messages.</summary>
    readonly List<(RequestBase request, SharedMessage sent)> _requestsToReceive = [];
    Queue<RequestBase> _requestsToSend = new();

    /// <summary>Completes the task of <see cref="WaitUntilEmpty"/>. Null if no caller is waiting.</summary>
    TaskCompletionSource? _allSent;

    public int Count => _requestsToSend.Count + _requestsToReceive.Count;

    public bool HasUnsent => _requestsToSend.Count > 0;

    public IReadOnlyList<(RequestBase request, SharedMessage sent)> Sent => _requestsToReceive;

    public IEnumerable<RequestBase> All => [.. _requestsToSend, .. _requestsToReceive.Select(entry => entry.request)];

    public void Add(RequestBase request) => _requestsToSend.Enqueue(request);

    public RequestBase TakeNext() => _requestsToSend.Dequeue();

    public void AddSent(RequestBase request, SharedMessage message) => _requestsToReceive.Add((request, message));

    /// <returns>False if <see cref="FailSent"/> has already removed it, because its connection has ended.</returns>
    public bool RemoveSent(SharedMessage message) => _requestsToReceive.RemoveAll(entry => entry.sent == message) > 0;

    /// <summary>Completes when no requests are left, even if they have failed.</summary>
    public Task WaitUntilEmpty() => Count == 0 ? Task.CompletedTask : (_allSent ??= new(TaskCreationOptions.RunContinuationsAsynchronously)).Task;

    /// <summary>Completes the task of <see cref="WaitUntilEmpty"/> if no requests are left. Call this after the removed ones were completed.</summary>
    public void ReportEmpty()
    {
        if (Count == 0)
            Utils.Take(ref _allSent)?.SetResult();
    }

    public void FailUnsent()
    {
        // Replace the list first, so that nothing changes the old one while its requests fail.
        var requests = _requestsToSend;
        _requestsToSend = new();
        Fail(requests);
    }

    public void FailSent()
    {
        RequestBase[] requests = [.. _requestsToReceive.Select(entry => entry.request)];
        _requestsToReceive.Clear();
        Fail(requests);
    }

    static void Fail(IReadOnlyCollection<RequestBase> requests)
    {
        var failure = new SharedLogicException(ErrorType.Disconnected);
        foreach (var request in requests)
            request.Failure(failure);
    }
}
