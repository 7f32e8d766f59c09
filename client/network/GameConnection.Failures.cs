using System.Net.Sockets;
using System.Net.WebSockets;
using Corvane.Services;

namespace Corvane.Network;

// Closes the connection after any failure, and decides whether the main loop logs in again.
public partial class GameConnection
{
    /// <summary>The reaction to the last failure. Its result is whether the main loop logs in again.</summary>
    Task<bool> _failureReaction = Task.FromResult(false);

    /// <summary>The name of the last request, for error reports.</summary>
    string _currentMethod = "";

    /// <summary>Called when the connection is lost, before the attempt to log in again.</summary>
    protected virtual void OnWaitReconnect() { }

    protected virtual void TrackError(ErrorType errorCode, bool tryReconnect, string methodName) { }

    /// <summary>Called when the connection has ended permanently.</summary>
    /// <param name="error">The failure as an error of the protocol, or null if it had another cause.</param>
    protected virtual Task OnCriticalError(ErrorType errorType, SharedLogicException? error, Exception failure) => Disconnect();

    protected override void OnRunning(RequestBase request)
    {
        _currentMethod = $"{request.module}:{request.name}";
        base.OnRunning(request);
    }

    /// <summary>Called when sending or receiving has failed. Both often fail together, and then wait for the same reaction.</summary>
    protected override Task<bool> OnConnectionException(Exception failure)
    {
        if (CurrentState is State.Error or State.Disconnected)
            LogWarning($"skip error if we are disconnected: {failure.Message}");
        else
            _failureReaction = ReactToFailure(failure);
        return _failureReaction;
    }

    async Task<bool> ReactToFailure(Exception failure)
    {
        var error = IsLostConnection(failure) ? new UnexpectedDisconnectException() : failure as SharedLogicException;
        var errorType = error?.errorType ?? ErrorType.UnknownException;
        LogFailure(errorType, failure);
        // The start of the game awaits this error to show its own message. After other errors, it waits for the next login or for a restart.
        if (errorType == ErrorType.UpdateRequired && _authCompletion!.TrySetException(failure))
            // After the first login, nothing awaits this task. Read its exception, or the runtime reports it as unobserved.
            _ = _authCompletion.Task.Exception;

        // The player has already seen the results of most unanswered requests. The loss of one is hardly noticeable, but if there are more, the game restarts.
        bool canLogInAgain = errorType == ErrorType.Disconnected && !_reconnecting && Outstanding <= 1;
        await Suspend();
        if (canLogInAgain)
        {
            _reconnecting = true;
            Log("Will try to reconnect");
            OnWaitReconnect();
            TrackError(errorType, tryReconnect: true, _currentMethod);
        }
        else
        {
            if (errorType is not (ErrorType.UpdateRequired or ErrorType.ConcurrentConnection))
                FirebaseWrapper.Exception(new InvalidOperationException($"Connection Exception: {errorType} in {_currentMethod}", failure));
            TrackError(errorType, tryReconnect: false, _currentMethod);
            await OnCriticalError(errorType, error, failure);
        }
        return canLogInAgain;
    }

    /// <summary>Closes the transport and stops the game time until the next login. Unanswered requests fail, but unsent ones are kept.</summary>
    async Task Suspend()
    {
        CurrentState = State.Error;
        // Recipes and other timed actions that end in the meantime are completed by the server, and it would refuse requests to complete them.
        profile.SyncWithServerTime(profile.time, force: false, frozen: true);
        await SilentDisconnect();
        ResetAllQueueReceive();
    }

    void LogFailure(ErrorType errorType, Exception failure)
    {
        LogWarning($"Connection error: {errorType} {failure.Message}\nwaiting: {Outstanding}");
        // Lost connections, logins on other devices and outdated versions are normal, not faults of the code.
        if (errorType is not (ErrorType.Disconnected or ErrorType.ConcurrentConnection or ErrorType.UpdateRequired))
            Engine.Log.Exception(failure);
    }

    static bool IsLostConnection(Exception failure) => failure is WebSocketException or SocketException or OperationCanceledException;
}
