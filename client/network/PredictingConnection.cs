namespace Corvane.Network;

/// <summary>Sends requests in the order in which they were called.</summary>
/// <remarks>
/// <see cref="Call"/> queues a request, <see cref="TrySendNext"/> sends it, and <see cref="ReceiveNext"/> completes it with the server's response. If the
/// client can predict a request, its profile changes immediately. The response then only confirms the result, and further requests needn't wait for it.
/// </remarks>
public abstract class PredictingConnection : SimpleConnection
{
    readonly PendingRequests _pending = new();
    readonly DesyncReports _desyncs = new();

    /// <summary>The request that unsent ones wait for, or null. A predicted one blocks them while being sent, any other until its response arrives.</summary>
    RequestBase? _blockingRequest;

    protected PredictingConnection(ITransportProtocol transport) : base(transport) => Profile.current = profile;

    public ClientProfile profile { get; } = new();

    public int RequestsCount => _pending.Count;
    public IEnumerable<RequestBase> Requests => _pending.All;

    /// <summary>Whether any request hasn't been sent yet.</summary>
    public bool HasIncomplete => _pending.HasUnsent;

    /// <summary>Whether the client's prediction or the server has ever refused a request of this connection.</summary>
    public bool HasRefused { get; private set; }

    protected override Profile currentProfile => profile;

    /// <summary>Decides which requests may be sent. All others fail immediately. Null allows every request.</summary>
    public Func<RequestBase, bool>? Filter { get; set; }

    protected abstract bool IsReady { get; }

    /// <summary>The number of requests that were sent and have no response yet.</summary>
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

    /// <summary>Sends the next request. Returns false if there is none, or if it must wait for the login or for an earlier request.</summary>
    public bool TrySendNext()
    {
        // This method is called after each response, so it is the first to notice that no requests are left.
        _pending.ReportEmpty();
        if (!IsReady || _blockingRequest != null || !_pending.HasUnsent)
            return false;
        Send(_pending.TakeNext()).Forget();
        return true;
    }

    /// <summary>Completes when all requests have a response or the connection has ended.</summary>
    public Task WaitForAllRequests() => _pending.WaitUntilEmpty();

    /// <summary>Returns the types of requests for which the results of client and server were different.</summary>
    public string GetDesyncHistory() => _desyncs.History;

    /// <summary>Called when the connection has failed. If an earlier failure is still being handled, only waits for the end of that.</summary>
    protected abstract Task OnConnectionException(Exception failure);

    /// <summary>Restarts the numbering of requests, and lets the next one be sent. Called before each login.</summary>
    protected void ResetRequestIds()
    {
        lastRequestId = 0;
        _blockingRequest = null;
    }

    /// <summary>Fails all requests that were sent and have no response yet.</summary>
    protected void ResetAllQueueReceive()
    {
        Engine.Log.Info("[NET] Failure all receive requests in queue");
        _pending.FailSent();
    }

    /// <summary>Fails all requests that haven't been sent yet.</summary>
    protected void ResetAllQueueSend()
    {
        Engine.Log.Info("[NET] Failure all requests in queue send");
        _pending.FailUnsent();
        _pending.ReportEmpty();
    }

    /// <summary>Waits for the next response and completes its request. Afterwards, call <see cref="TrySendNext"/>, because a request may be waiting.</summary>
    /// <exception cref="SharedLogicException">The server has sent an error. Close the connection, then call <see cref="ResetAllQueueReceive"/>.</exception>
    protected async Task ReceiveNext()
    {
        while (true)
        {
            var reply = await transport.Receive();
            // An empty frame
            if (reply == null)
                continue;
            SyncWithServerTime(new(reply.GameSessionTime), force: false);
            FailSkipped(reply.Id);
            if (_blockingRequest?.Context().clientRequestId == reply.Id)
                _blockingRequest = null;
            if (reply.Error != null)
            {
                // The protocol fixes the numbers of all errors. From this one on, they concern the request, not the connection or the login.
                HasRefused |= reply.Error.Type >= ErrorType.NotEnoughResources;
                throw new SharedLogicException(reply.Error, reply.Id);
            }
            if (_pending.Sent is [var (request, sent), ..] && sent.Id == reply.Id)
            {
                _pending.RemoveSent(sent);
                Complete(request, reply);
                return;
            }
            var waiting = _pending.Sent.Select(entry => $"#{entry.sent.Id} {entry.sent.Route?.Module}:{entry.sent.Route?.Method}");
            LogWarning($"UNEXPECTED MESSAGE RECEIVED rid = {reply.Id}\nREQUESTS TO RECEIVE: {string.Join('\n', waiting)}");
        }
    }

    /// <summary>Sets the game time to that of the server, unless a cheat has stopped the time of this profile.</summary>
    /// <param name="time">The server's time. Null is ignored, because errors contain no time.</param>
    /// <param name="force">Whether the game time changes immediately instead of in the next frame.</param>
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
        // Add the request before predicting it, so that it already counts as pending when the code that awaits it continues.
        _pending.AddSent(request, message);
        bool isPredicted = request.allowOfflineExecution && PerformOffline(request, message);
        try
        {
            await Send(message);
        }
        catch (Exception failure)
        {
            // If the connection was lost in the meantime, all its requests have already failed. This exception must then not close the next connection.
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

    /// <summary>Builds the message for a request. If that fails, only this request fails, and the result is null.</summary>
    SharedMessage? TryPrepareMessage(RequestBase request)
    {
        try
        {
            return PrepareMessage(request);
        }
        catch (Exception failure)
        {
            LogException(failure, $"{request.module}.{request.name} can't be sent");
            request.Failure(failure);
            return null;
        }
    }

    /// <summary>Predicts a request by running it on the client's profile, so that the code that awaits it can continue.</summary>
    /// <returns>False if the prediction failed. The request is sent nevertheless, because the server may accept it.</returns>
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
            // This can fail, too, because it reads the predicted response. Exceptions of the code that awaits the request don't get here.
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
        {
            _desyncs.Check(request, predicted, reply, elapsed);
            request.SetServerApprove();
            return;
        }
        hash = reply.PostHash;
        bool hasFailedPrediction = data.executedOffline;
        if (hasFailedPrediction)
        {
            // The code that awaits the request has already received the exception. So only the profile is updated.
            profile.ApplyClientPatch(reply.ProfileData);
            return;
        }
        request.Success(profile, reply);
        request.SetServerApprove();
    }

    /// <summary>Fails all requests with a lower id than this response. Responses arrive in order, so these requests won't get one.</summary>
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
