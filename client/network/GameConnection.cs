using System.Net.Sockets;
using System.Net.WebSockets;
using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Network;

/// <summary>The player's connection to a server. It logs in, and when it is lost once, it logs in again.</summary>
public class GameConnection(ITransportProtocol transport) : PredictingConnection(transport)
{
    const float ReconnectDelay = .1f;

    /// <summary>Ends with the first login, also when that takes more than one attempt.</summary>
    TaskCompletionSource? _authCompletion;

    Task _mainLoop = Task.CompletedTask;
    Task _failureReaction = Task.CompletedTask;
    bool _reconnecting;

    /// <summary>For reports of errors.</summary>
    string _currentMethod = "";

    public enum State
    {
        Auth = 0,
        Ready = 1,
        Error = 2,
        Disconnected = 3,
    }

    public State CurrentState
    {
        get;
        private set
        {
            if (field != value)
                Log($"Change Connection state from {field} to {value}");
            field = value;
        }
    } = State.Disconnected;

    /// <summary>The last attempt to log in has ended, well or badly.</summary>
    public bool Established => _authCompletion is { Task.IsCompleted: true };

    protected override bool IsReady => CurrentState == State.Ready;

    /// <summary>Logs the player in and keeps the connection from then on.</summary>
    /// <returns>
    /// Ends when requests can be sent. It is cancelled when the connection ends before: <see cref="OnCriticalError"/>
    /// has dealt with the reason.
    /// </returns>
    public Task Connect(ProfileConfig configuration, ServerVersionInfo server)
    {
        if (CurrentState != State.Disconnected)
            throw new InvalidOperationException("Already connected");
        CurrentState = State.Auth;
        _authCompletion = NewCompletion();
        _mainLoop = StartMainLoop(_mainLoop, configuration, server);
        _mainLoop.Forget();
        return _authCompletion.Task;
    }

    public override async Task Disconnect()
    {
        if (CurrentState == State.Disconnected)
            return;
        CurrentState = State.Disconnected;
        _authCompletion!.TrySetCanceled();
        await SilentDisconnect();
        ResetAllQueueReceive();
        ResetAllQueueSend();
    }

    /// <summary>The player is logged in, for the first time or again.</summary>
    protected virtual void OnReconnect() { }

    /// <summary>The connection is lost, and another attempt follows.</summary>
    protected virtual void OnWaitReconnect() { }

    protected virtual void TrackError(ErrorType errorCode, bool tryReconnect, string methodName) { }

    /// <summary>The connection has ended for good.</summary>
    /// <param name="errorType">What went wrong, in the protocol's terms.</param>
    /// <param name="error">Null when it wasn't a failure of the protocol.</param>
    /// <param name="failure">As it was caught.</param>
    protected virtual Task OnCriticalError(ErrorType errorType, SharedLogicException? error, Exception failure) => Disconnect();

    protected virtual Status.AuthRequest GetAuthRequest(ProfileConfig configuration, ServerVersionInfo server)
    {
        var request = CreateAuthRequest(configuration);
        request.advId = Analytics.advertisingId;
        return request;
    }

    protected override void OnRunning(RequestBase request)
    {
        _currentMethod = $"{request.module}:{request.name}";
        base.OnRunning(request);
    }

    protected override Task OnConnectionException(Exception failure)
    {
        if (CurrentState is State.Error or State.Disconnected)
            LogWarning($"skip error if we are disconnected: {failure.Message}");
        else
            _failureReaction = ReactToFailure(failure);
        return _failureReaction;
    }

    /// <summary>Ends with the connection. When the app ends, nothing resumes it.</summary>
    async Task StartMainLoop(Task previous, ProfileConfig configuration, ServerVersionInfo server)
    {
        await Task.WhenAny(previous);
        _reconnecting = false;
        try
        {
            do
            {
                await LogInAndReceive(configuration, server);
                if (_reconnecting)
                    await Wait.RealSeconds(ReconnectDelay);
            }
            while (_reconnecting && CurrentState != State.Disconnected);
        }
        finally
        {
            Log("BREAK CONNECT LOOP");
            _authCompletion!.TrySetCanceled();
        }
    }

    async Task LogInAndReceive(ProfileConfig configuration, ServerVersionInfo server)
    {
        try
        {
            await LogIn(configuration, server);
            while (true)
            {
                TrySendNext();
                await ReceiveNext();
            }
        }
        catch (Exception failure)
        {
            if (CurrentState != State.Disconnected)
                await OnConnectionException(failure);
        }
    }

    async Task LogIn(ProfileConfig configuration, ServerVersionInfo server)
    {
        bool canReconnect = _reconnecting && profile.initialized;
        ResetRequestIds();
        CurrentState = State.Auth;
        if (Established)
            _authCompletion = NewCompletion();

        await transport.Connect();
        ThrowIfDisconnected();
        var response = await Auth(configuration, server, canReconnect);
        await Validate(canReconnect);
        ThrowIfDisconnected();

        CurrentState = State.Ready;
        _authCompletion!.TrySetResult();
        OnReconnect();
        _reconnecting = false;
        if (canReconnect)
            EventManager.Instance.Dispatch(new Reconnect());
        EventManager.Instance.Dispatch(new AuthComplete(response));
    }

    async Task<Status.AuthResponseData> Auth(ProfileConfig configuration, ServerVersionInfo server, bool reconnect)
    {
        hash = null;
        var request = GetAuthRequest(configuration, server);
        var reply = await WaitResponse(request);
        SyncWithServerTime(new(reply.GameSessionTime), force: true);
        if (reconnect)
            profile.ApplyClientPatch(reply.ProfileData);
        else
            profile.LoadFromServer(reply.ProfileData!);
        profile.hash = hash;
        SyncWithServerTime(new(reply.GameSessionTime), force: false);
        return request.GetResult();
    }

    /// <summary>Modules that changed with a new version of the game are brought up to date on the server first.</summary>
    async Task Validate(bool reconnecting)
    {
        var names = new HashSet<string>(profile.GetModulesThatNeedServerValidation() ?? []);
        foreach (var (name, type) in Module.allModules)
            if (profile.GetModule(type, readOnly: true) is IModuleValidate { NeedValidate: true })
                names.Add(name);
        if (names.Count > 0)
            await WaitResponse(new Status.ValidateModules { validateList = [.. names], reconnecting = reconnecting });
    }

    /// <summary>Leaves the requests that were not sent yet: they follow the next login.</summary>
    async Task ReactToFailure(Exception failure)
    {
        var error = IsLostConnection(failure) ? new UnexpectedDisconnectException() : failure as SharedLogicException;
        var errorType = error?.errorType ?? ErrorType.UnknownException;
        LogFailure(errorType, failure);
        if (errorType == ErrorType.UpdateRequired)
            FailConnect(failure);

        bool waitResponse = Outstanding > 1;
        CurrentState = State.Error;
        // Until the next login it stands still: the server ends by itself what is over by then, and refuses whoever wants to do so, too.
        profile.SyncWithServerTime(profile.time, force: false, frozen: true);
        await SilentDisconnect();
        ResetAllQueueReceive();
        if (errorType == ErrorType.Disconnected && !_reconnecting && !waitResponse)
        {
            _reconnecting = true;
            Log("Will try to reconnect");
            OnWaitReconnect();
            TrackError(errorType, tryReconnect: true, _currentMethod);
            return;
        }
        if (errorType is not (ErrorType.UpdateRequired or ErrorType.ConcurrentConnection))
            FirebaseWrapper.Exception(new InvalidOperationException($"Connection Exception: {errorType} in {_currentMethod}", failure));
        TrackError(errorType, tryReconnect: false, _currentMethod);
        await OnCriticalError(errorType, error, failure);
        _reconnecting = false;
    }

    void LogFailure(ErrorType errorType, Exception failure)
    {
        LogWarning($"Connection error: {errorType} {failure.Message}\nwaiting: {Outstanding}");
        // Those happen to every player, and nobody can mend them in the code.
        if (errorType is not (ErrorType.Disconnected or ErrorType.ConcurrentConnection or ErrorType.UpdateRequired))
            Engine.Log.Exception(failure);
    }

    void FailConnect(Exception failure)
    {
        // After the first login nobody awaits it any more, and the runtime would report a lost exception.
        if (_authCompletion!.TrySetException(failure))
            _ = _authCompletion.Task.Exception;
    }

    void ThrowIfDisconnected()
    {
        if (CurrentState == State.Disconnected)
            throw new UnexpectedDisconnectException();
    }

    static bool IsLostConnection(Exception failure) => failure is WebSocketException or SocketException or OperationCanceledException;

    static TaskCompletionSource NewCompletion() => new(TaskCreationOptions.RunContinuationsAsynchronously);

    /// <summary>A login has brought the client's profile up to date again.</summary>
    public readonly record struct Reconnect : EventManager.IEvent;

    /// <summary>Every login, the first one included.</summary>
    public readonly record struct AuthComplete(Status.AuthResponseData response) : EventManager.IEvent;
}
