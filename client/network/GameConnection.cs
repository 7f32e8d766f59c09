namespace Corvane.Network;

/// <summary>The player's connection to a server. It logs the player in. If the connection is lost, it tries once to log in again.</summary>
/// <remarks>
/// <see cref="Connect"/> starts the main loop, which logs in and then exchanges messages with the server. After a failure, GameConnection.Failures.cs decides
/// whether the loop logs in again. GameConnection.Auth.cs contains the requests of a login.
/// </remarks>
public partial class GameConnection(ITransportProtocol transport) : PredictingConnection(transport)
{
    const float ReconnectDelay = .1f;

    /// <summary>Completes when the player is logged in, even if that takes two attempts. Fails if the game must be updated first.</summary>
    /// <remarks>Cancelled if the connection ends before that. After a lost connection, the next login gets a new one.</remarks>
    TaskCompletionSource? _authCompletion;

    Task _mainLoop = Task.CompletedTask;

    /// <summary>Whether the login after a lost connection is in progress. If it fails, too, GameConnection.Failures.cs ends the connection.</summary>
    bool _reconnecting;

    public enum State
    {
        Auth = 0,
        Ready = 1,

        /// <summary>The connection has failed. Another login follows, or the connection has ended permanently.</summary>
        Error = 2,

        /// <summary>The connection wasn't opened yet, or it was closed with <see cref="GameConnection.Disconnect"/>.</summary>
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
    public async Task Connect(ProfileConfig configuration, ServerVersionInfo server)
    {
        // After Disconnect, the previous main loop still needs a moment to end. WhenAny ignores how it ends.
        if (CurrentState == State.Disconnected)
            await Task.WhenAny(_mainLoop);
        if (CurrentState != State.Disconnected)
            throw new InvalidOperationException("Already connected");
        CurrentState = State.Auth;
        _reconnecting = false;
        _authCompletion = new(TaskCreationOptions.RunContinuationsAsynchronously);
        _mainLoop = StartMainLoop(configuration, server);
        _mainLoop.Forget();
        await _authCompletion.Task;
    }

    /// <summary>Closes the connection, so that the main loop ends. All requests without a response fail.</summary>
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

    /// <summary>Called after every login, including the first one. Subclasses end here what they have begun in <see cref="OnWaitReconnect"/>.</summary>
    protected virtual void OnReconnect() { }

    /// <summary>Keeps the player logged in until the connection ends permanently.</summary>
    async Task StartMainLoop(ProfileConfig configuration, ServerVersionInfo server)
    {
        try
        {
            while (true)
            {
                bool mustReconnect = await LogInAndReceive(configuration, server);
                if (!mustReconnect)
                    break;
                await Wait.RealSeconds(ReconnectDelay);
            }
        }
        finally
        {
            Log("BREAK CONNECT LOOP");
            _authCompletion!.TrySetCanceled();
        }
    }

    /// <summary>Logs in, then sends requests and receives responses until the connection fails or is closed. Returns whether to log in again.</summary>
    async Task<bool> LogInAndReceive(ProfileConfig configuration, ServerVersionInfo server)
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
            return CurrentState != State.Disconnected && await OnConnectionException(failure);
        }
    }

    async Task LogIn(ProfileConfig configuration, ServerVersionInfo server)
    {
        ThrowIfDisconnected();
        CurrentState = State.Auth;
        if (Established)
            _authCompletion = new(TaskCreationOptions.RunContinuationsAsynchronously);
        ResetRequestIds();
        // If the first login has failed, the client may not have a profile yet.
        bool keepsProfile = _reconnecting && profile.initialized;
        await transport.Connect();
        ThrowIfDisconnected();
        var response = await Auth(configuration, server, keepsProfile);
        await Validate(keepsProfile);
        ThrowIfDisconnected();

        CurrentState = State.Ready;
        _reconnecting = false;
        _authCompletion!.TrySetResult();
        OnReconnect();
        if (keepsProfile)
            EventManager.Instance.Dispatch(new Reconnect());
        EventManager.Instance.Dispatch(new AuthComplete(response));
    }

    /// <summary>Ends a login during which <see cref="Disconnect"/> was called.</summary>
    void ThrowIfDisconnected()
    {
        if (CurrentState == State.Disconnected)
            throw new UnexpectedDisconnectException();
    }

    /// <summary>The event that is dispatched when a lost connection is open again and the client's profile is up to date.</summary>
    public readonly record struct Reconnect : EventManager.IEvent;

    /// <summary>The event that is dispatched after every login, including the first one.</summary>
    public readonly record struct AuthComplete(Status.AuthResponseData response) : EventManager.IEvent;
}
