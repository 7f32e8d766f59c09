using Corvane.Modules;

namespace Corvane.Network;

/// <summary>
/// Sends requests in the order in which they were called. What the client can predict happens at once in its profile,
/// and the server's answer only confirms it.
/// </summary>
public abstract class PredictingConnection : SimpleConnection
{
    readonly PendingRequests _pending = new();
    readonly DesyncReports _desyncs = new();

    /// <summary>While there is one, nothing else is sent: what comes after it can only be predicted from its answer.</summary>
    RequestBase? _blockingRequest;

    protected PredictingConnection(ITransportProtocol transport) : base(transport) => Profile.current = profile;

    public ClientProfile profile { get; } = new();

    /// <summary>Requests that wait to be sent or answered.</summary>
    public int RequestsCount => _pending.Count;

    public IEnumerable<RequestBase> Requests => _pending.All;

    /// <summary>Requests wait to be sent.</summary>
    public bool HasIncomplete => _pending.HasUnsent;

    /// <summary>The rules have refused a request, here or on the server. It ends the connection.</summary>
    public bool HasRefused { get; private set; }

    protected override Profile currentProfile => profile;

    /// <summary>What may be asked of the server meanwhile. Any other request fails at once. Null allows all.</summary>
    public Func<RequestBase, bool>? Filter { get; set; }

    /// <summary>The player is logged in.</summary>
    protected abstract bool IsReady { get; }

    /// <summary>How many answers are missing.</summary>
    protected int Outstanding => _pending.Sent.Count;

    public void Call(RequestBase request)
    {
        if (Filter?.Invoke(request) == false)
        {
            request.Failure(new SharedLogicException(ErrorType.NotReady, $"{request.module}.{request.name} isn't allowed now"));
            return;
        }
        _pending.Add(request);
        TrySendNext();
    }

    public bool TrySendNext()
    {
        _pending.ReportEmpty();
        if (!IsReady || _blockingRequest != null || !_pending.HasUnsent)
            return false;
        Send(_pending.TakeNext()).Forget();
        return true;
    }

    /// <summary>Ends when every request has been answered, or the connection has ended.</summary>
    public Task WaitForAllRequests() => _pending.WaitUntilEmpty();

    /// <summary>The kinds of requests for which client and server came to different results.</summary>
    public string GetDesyncHistory() => _desyncs.History;

    /// <summary>The first failure of a connection ends it. Later ones wait until that is dealt with.</summary>
    protected abstract Task OnConnectionException(Exception failure);

    /// <summary>Each connection to the server counts its requests from 1.</summary>
    protected void ResetRequestIds() => (lastRequestId, _blockingRequest) = (0, null);

    protected void ResetAllQueueReceive() => _pending.FailSent();

    protected void ResetAllQueueSend()
    {
        _pending.FailUnsent();
        _pending.ReportEmpty();
    }

    /// <summary>Ends when a request has got its answer.</summary>
    protected async Task ReceiveNext()
    {
        while (true)
        {
            if (await transport.Receive() is not { } reply)
                continue;
            SyncWithServerTime(new(reply.GameSessionTime), force: false);
            FailSkipped(reply.Id);
            if (_blockingRequest?.Context().clientRequestId == reply.Id)
                _blockingRequest = null;
            if (reply.Error != null)
            {
                HasRefused |= reply.Error.Type >= ErrorType.NotEnoughResources;
                throw new SharedLogicException(reply.Error, reply.Id);
            }
            if (_pending.Sent is [var next, ..] && next.sent.Id == reply.Id)
            {
                _pending.RemoveSent(next.sent);
                Complete(next.request, reply);
                return;
            }
            var waiting = _pending.Sent.Select(entry => $"#{entry.sent.Id} {entry.sent.Route?.Module}:{entry.sent.Route?.Method}");
            LogWarning($"UNEXPECTED MESSAGE RECEIVED rid = {reply.Id}\nREQUESTS TO RECEIVE: {string.Join('\n', waiting)}");
        }
    }

    /// <summary>A developer may have stopped the clock of this profile. Errors come without a time.</summary>
    protected void SyncWithServerTime(Timestamp time, bool force)
    {
        if (profile.initialized && Status.From(profile).frozenTime is { IsNull: false } frozen)
            profile.SyncWithServerTime(frozen, force: true, frozen: true);
        else if (!time.IsNull)
            profile.SyncWithServerTime(time, force, frozen: false);
    }

    protected override void OnRunning(RequestBase request)
    {
        request.Context().runningTime = App.Clock.Now;
        base.OnRunning(request);
    }

    async Task Send(RequestBase request)
    {
        _blockingRequest = request;
        if (TryPrepareMessage(request) is not { } message)
        {
            _blockingRequest = null;
            TrySendNext();
            return;
        }
        // Whoever goes on with the prediction may ask what is under way, and the answer may be there before the sending has ended.
        _pending.AddSent(request, message);
        bool isPredicted = request.allowOfflineExecution && PerformOffline(request, message);
        try
        {
            await Send(message);
        }
        catch (Exception failure)
        {
            // With a connection all that was sent on it has failed. This one may hear of it when the next is open.
            if (!_pending.RemoveSent(message))
                return;
            request.Failure(failure);
            await OnConnectionException(failure);
            return;
        }
        if (isPredicted && _blockingRequest == request)
            _blockingRequest = null;
        TrySendNext();
    }

    /// <summary>A request that can't be written fails alone.</summary>
    SharedMessage? TryPrepareMessage(RequestBase request)
    {
        try
        {
            return PrepareMessage(request, lastRequestId + 1, hash);
        }
        catch (Exception failure)
        {
            LogException(failure, $"{request.module}.{request.name} can't be sent");
            request.Failure(failure);
            return null;
        }
    }

    /// <summary>
    /// Whoever awaits the request goes on with the client's own result. If it fails here it is sent all the same, and
    /// holds up the others: should the server accept it, they begin with what it made of it.
    /// </summary>
    bool PerformOffline(RequestBase request, SharedMessage message)
    {
        var data = request.Context();
        data.executedOffline = true;
        try
        {
            var reply = profile.Predict(request, message);
            data.offlineResponse = reply;
            hash = reply.PostHash;
            LogMessage(reply, $"Offline Response {message.Id} <<< {request.module}.{request.name} [{Elapsed(request):c}]");
            request.Success(profile, reply);
            return true;
        }
        catch (Exception failure)
        {
            HasRefused = true;
            request.Failure(failure);
            LogException(failure, $"Offline Response {message.Id} <<< Exception");
            return false;
        }
    }

    void Complete(RequestBase request, SharedMessage reply)
    {
        var elapsed = Elapsed(request);
        LogMessage(reply, $"Response {reply.Id} <<< {request.module}.{request.name} [{elapsed:c}]");
        NetworkStats.requestInfo.TrackValue((int)Math.Round(elapsed.TotalMilliseconds), reply.GetMessageSize());
        var data = request.Context();
        if (data.offlineResponse is { } predicted)
            _desyncs.Check(request, predicted, reply, elapsed);
        else
            hash = reply.PostHash;

        if (data is { executedOffline: true, offlineResponse: null })
        {
            // Here it had failed, and whoever awaited it knows that.
            profile.ApplyClientPatch(reply.ProfileData);
            return;
        }
        if (!data.executedOffline)
            request.Success(profile, reply);
        request.SetServerApprove();
    }

    /// <summary>Answers come in the order of the requests, so those before this one get none.</summary>
    void FailSkipped(int replyId)
    {
        while (_pending.Sent is [var (request, sent), ..] && sent.Id < replyId)
        {
            _pending.RemoveSent(sent);
            Engine.Log.Error($"UNEXPECTED REQUEST: #{sent.Id} {request.module}.{request.name}");
            request.Failure(new SharedLogicException(ErrorType.UnknownException));
        }
    }

    static TimeSpan Elapsed(RequestBase request) => TimeSpan.FromSeconds(App.Clock.Now - request.Context().runningTime);
}
