using Corvane.Modules;

namespace Corvane;

/// <summary>
/// Carries the player's requests to a server and brings the answers into the client's profile, which it owns. What the
/// client can predict happens at once; the server's answer only confirms it.
/// </summary>
public class GameConnection
{
    public enum State
    {
        Auth,
        Ready,
        Error,
        Disconnected,
    }

    readonly ITransportProtocol _transport;
    readonly Queue<RequestBase> _toSend = new();
    readonly Queue<(RequestBase request, SharedMessage sent)> _toReceive = new();

    /// <summary>While there is one, nothing else is sent.</summary>
    RequestBase? _blocking;

    /// <summary>Names the state of the profile that the next request begins with.</summary>
    string? _hash;

    int _lastId;

    public GameConnection(ITransportProtocol transport)
    {
        _transport = transport;
        Profile.current = profile;
    }

    public ClientProfile profile { get; } = new();

    public State CurrentState { get; private set; } = State.Disconnected;

    /// <summary>Requests that wait to be sent or answered.</summary>
    public int RequestsCount => _toSend.Count + _toReceive.Count;

    /// <summary>Logs the device in and loads its profile. Requests can be sent from then on.</summary>
    public async Task Connect(string deviceId)
    {
        CurrentState = State.Auth;
        await _transport.Connect();
        var reply = await Exchange(new Status.AuthRequest
        {
            platform = OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "macOS" : "Linux",
            auth = Status.AuthData.Device(deviceId),
            sessionId = Session.Id,
            langISO = Locale.current?.isoCode,
        });
        profile.SyncWithServerTime(new(reply.GameSessionTime), force: true, frozen: false);
        profile.LoadFromServer(reply.ProfileData!);
        profile.hash = _hash;
        SyncWithServerTime(reply, force: true);
        await Validate();
        CurrentState = State.Ready;
        ReceiveAll().Forget();
        TrySendNext();
    }

    /// <summary>Requests are sent in the order in which they were called.</summary>
    public void Call(RequestBase request)
    {
        _toSend.Enqueue(request);
        TrySendNext();
    }

    public async Task Disconnect()
    {
        if (CurrentState == State.Disconnected)
            return;
        CurrentState = State.Disconnected;
        await _transport.Close();
        FailAll(new UnexpectedDisconnectException());
    }

    /// <summary>The connection has ended because of a failure, and so have all requests on it.</summary>
    protected virtual Task OnCriticalError(Exception failure) => Disconnect();

    void TrySendNext()
    {
        if (CurrentState == State.Ready && _blocking == null && _toSend.TryDequeue(out var request))
            Send(request).Forget();
    }

    async Task Send(RequestBase request)
    {
        _blocking = request;
        var message = Prepare(request);
        if (request.allowOfflineExecution)
            Predict(request, message);
        try
        {
            _toReceive.Enqueue((request, message));
            await _transport.Send(message);
        }
        catch (Exception failure)
        {
            await Fail(failure);
            return;
        }
        if (request.allowOfflineExecution)
        {
            _blocking = null;
            TrySendNext();
        }
    }

    /// <summary>If it fails here it is sent all the same: the server refuses it, too, and the game starts anew from what is stored.</summary>
    void Predict(RequestBase request, SharedMessage message)
    {
        var data = request.Context();
        data.executedOffline = true;
        try
        {
            var reply = profile.Predict(request, message);
            data.offlineResponse = reply;
            _hash = reply.PostHash;
            request.Success(profile, reply);
        }
        catch (Exception failure)
        {
            request.Failure(failure);
            Log.Exception(failure);
        }
    }

    async Task ReceiveAll()
    {
        try
        {
            while (CurrentState == State.Ready)
                if (await _transport.Receive() is { } reply)
                    Take(reply);
        }
        catch (Exception failure)
        {
            await Fail(failure);
        }
    }

    void Take(SharedMessage reply)
    {
        SyncWithServerTime(reply, force: false);
        if (reply.Error != null)
            throw new SharedLogicException(reply.Error, reply.Id);
        if (!_toReceive.TryPeek(out var next) || next.sent.Id != reply.Id)
        {
            Log.Warning($"Nobody waits for the answer to request {reply.Id}");
            return;
        }
        _toReceive.Dequeue();
        var request = next.request;
        if (request.Context().offlineResponse is { } predicted)
            Compare(request, predicted, reply);
        else
        {
            _hash = reply.PostHash;
            request.Success(profile, reply);
        }
        request.SetServerApprove();
        if (_blocking == request)
            _blocking = null;
        TrySendNext();
    }

    /// <summary>The client keeps its own result, so whoever changes a rule must know where the two sides drift apart.</summary>
    static void Compare(RequestBase request, SharedMessage predicted, SharedMessage reply)
    {
        if (ProfileDataUtilities.CompareDiff(predicted.ProfileData!, reply.ProfileData!, "local", "remote") is { } difference)
            Log.Error($"Possible desync of {request.module}.{request.name}\n{difference}");
    }

    async Task Fail(Exception failure)
    {
        if (CurrentState is State.Error or State.Disconnected)
            return;
        CurrentState = State.Error;
        Log.Exception(failure);
        await _transport.Close();
        FailAll(failure);
        await OnCriticalError(failure);
    }

    void FailAll(Exception failure)
    {
        RequestBase[] requests = [.. _toReceive.Select(entry => entry.request), .. _toSend];
        _toReceive.Clear();
        _toSend.Clear();
        foreach (var request in requests)
            request.Failure(failure);
    }

    /// <summary>Modules that changed with a new version of the game are brought up to date on the server first.</summary>
    async Task Validate()
    {
        var names = new HashSet<string>(profile.GetModulesThatNeedServerValidation() ?? []);
        foreach (var (name, type) in Module.allModules)
            if (profile.GetModule(type, readOnly: true) is IModuleValidate { NeedValidate: true })
                names.Add(name);
        if (names.Count > 0)
            await Exchange(new Status.ValidateModules { validateList = [.. names] });
    }

    /// <summary>One request and its answer, while nothing else is under way.</summary>
    async Task<SharedMessage> Exchange(RequestBase request)
    {
        var message = Prepare(request);
        await _transport.Send(message);
        var reply = await _transport.Receive() ?? throw new InvalidDataException("The server sent an empty frame");
        if (reply.Error != null)
            throw new SharedLogicException(reply.Error, reply.Id);
        _hash = reply.PostHash;
        request.Success(profile, reply);
        return reply;
    }

    SharedMessage Prepare(RequestBase request)
    {
        request.Context().clientRequestId = ++_lastId;
        request.SetState(RequestState.Running);
        return new()
        {
            Id = _lastId,
            Route = new(_transport.slPackageId, request.service, request.module, request.name),
            Data = Serialization.Serialize(request).ToByteArray(),
            GameSessionTime = GameTime.time.value,
            PreHash = _hash,
        };
    }

    /// <summary>A developer may have stopped the clock of this profile.</summary>
    void SyncWithServerTime(SharedMessage reply, bool force)
    {
        var frozen = Status.InstanceReadonly.frozenTime;
        if (frozen.IsNull)
            profile.SyncWithServerTime(new(reply.GameSessionTime), force, frozen: false);
        else
            profile.SyncWithServerTime(frozen, force: true, frozen: true);
    }
}
