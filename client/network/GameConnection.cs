using System.Net.Sockets;
using System.Net.WebSockets;
using Corvane.Services;

namespace Corvane.Network;

/// <summary>The player's connection to a server. It logs the player in. If the connection is lost, it tries once to log in again.</summary>
/// <remarks>
/// <see cref="Connect"/> starts the main loop, which logs in (<see cref="State.Auth"/>) and then receives responses (<see cref="State.Ready"/>).
/// Any failure ends in <see cref="ReactToFailure"/> (<see cref="State.Error"/>), which decides whether the loop logs in again.
/// </remarks>
public class GameConnection(ITransportProtocol transport) : PredictingConnection(transport)
{
    const float ReconnectDelay = .1f;

    /// <summary>Completes when the player is logged in, even if that takes more than one attempt.</summary>
    TaskCompletionSource? _authCompletion;

    Task _mainLoop = Task.CompletedTask;

    /// <summary>The last call of <see cref="ReactToFailure"/>. Sending and receiving often fail together, and both then wait for the same reaction.</summary>
    Task _failureReaction = Task.CompletedTask;

    /// <summary>Whether the connection was lost and the player is being logged in again. If that fails, there is no further attempt.</summary>
    bool _reconnecting;

    /// <summary>The name of the last request, for error reports.</summary>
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

    /// <summary>Whether a login has ended, even if it failed. False again during the next login.</summary>
    public bool Established => _authCompletion is { Task.IsCompleted: true };

    protected override bool IsReady => CurrentState == State.Ready;

    /// <summary>Logs the player in and keeps the connection open afterwards.</summary>
    /// <returns>Completes when requests can be sent. Fails if the game must be updated first. Cancelled if the connection ends for another reason.</returns>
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

    /// <summary>Called after every login, including the first one.</summary>
    protected virtual void OnReconnect() { }

    /// <summary>Called when the connection is lost, before the attempt to log in again.</summary>
    protected virtual void OnWaitReconnect() { }

    protected virtual void TrackError(ErrorType errorCode, bool tryReconnect, string methodName) { }

    /// <summary>Called when the connection has ended permanently.</summary>
    /// <param name="error">The failure as an error of the protocol, or null if it had another cause.</param>
    protected virtual Task OnCriticalError(ErrorType errorType, SharedLogicException? error, Exception failure) => Disconnect();

    protected virtual Status.AuthRequest GetAuthRequest(ProfileConfig configuration, ServerVersionInfo server)
    {
        var request = configuration.CreateAuthRequest();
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

    /// <summary>Logs in and receives responses until the connection ends. Logs in again if the connection was lost.</summary>
    async Task StartMainLoop(Task previous, ProfileConfig configuration, ServerVersionInfo server)
    {
        // If the connection is opened again, its last loop may not have ended yet. WhenAny ignores how it ends.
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
        // Set the time before the profile is loaded, and again afterwards, because a cheat may have stopped the time of this profile.
        SyncWithServerTime(new(reply.GameSessionTime), force: true);
        if (reconnect)
            profile.ApplyClientPatch(reply.ProfileData);
        else
            profile.LoadFromServer(reply.ProfileData!);
        profile.hash = hash;
        SyncWithServerTime(new(reply.GameSessionTime), force: false);
        return request.GetResult();
    }

    /// <summary>Asks the server to update or repair the modules that need it, for example because their format has changed.</summary>
    async Task Validate(bool reconnecting)
    {
        var names = new HashSet<string>(profile.GetModulesThatNeedServerValidation() ?? []);
        foreach (var (name, type) in Module.allModules)
            if (profile.GetModule(type, readOnly: true) is IModuleValidate { NeedValidate: true })
                names.Add(name);
        if (names.Count > 0)
            await WaitResponse(new Status.ValidateModules { validateList = [.. names], reconnecting = reconnecting });
    }

    /// <summary>Closes the connection after an error, and decides whether to log in again. Unsent requests are kept for the next login.</summary>
    async Task ReactToFailure(Exception failure)
    {
        var error = IsLostConnection(failure) ? new UnexpectedDisconnectException() : failure as SharedLogicException;
        var errorType = error?.errorType ?? ErrorType.UnknownException;
        LogFailure(errorType, failure);
        // The start of the game awaits this error to show its own message. For other errors, it continues to wait for the next login.
        if (errorType == ErrorType.UpdateRequired)
            FailConnect(failure);

        // Unanswered requests fail now, even if the player has already seen their results. The player hardly notices the loss of one, but if there are more,
        // the game restarts.
        bool losesSeveralRequests = Outstanding > 1;
        CurrentState = State.Error;
        // Stop the game time until the next login. Recipes and other timed actions that end in the meantime are completed by the server, and it would
        // refuse requests to complete them.
        profile.SyncWithServerTime(profile.time, force: false, frozen: true);
        await SilentDisconnect();
        ResetAllQueueReceive();
        bool canLogInAgain = errorType == ErrorType.Disconnected && !_reconnecting && !losesSeveralRequests;
        if (canLogInAgain)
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
        // Lost connections, logins on other devices and outdated versions are normal, not faults of the code.
        if (errorType is not (ErrorType.Disconnected or ErrorType.ConcurrentConnection or ErrorType.UpdateRequired))
            Engine.Log.Exception(failure);
    }

    void FailConnect(Exception failure)
    {
        // After the first login, nothing awaits this task. Read its exception, or the runtime reports it as unobserved.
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

    /// <summary>The event that is dispatched when a lost connection is open again and the client's profile is up to date.</summary>
    public readonly record struct Reconnect : EventManager.IEvent;

    /// <summary>The event that is dispatched after every login, including the first one.</summary>
    public readonly record struct AuthComplete(Status.AuthResponseData response) : EventManager.IEvent;
}
