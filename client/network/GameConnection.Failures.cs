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
            _failureReaction = ReactToFailure(new(failure));
        return _failureReaction;
    }

    async Task<bool> ReactToFailure(ConnectionFailure failure)
    {
        LogWarning($"Connection error: {failure.Type} {failure.Cause.Message}\nwaiting: {Outstanding}");
        // A lost connection isn't a fault of the code, either.
        if (!failure.IsNormal && failure.Type != ErrorType.Disconnected)
            Engine.Log.Exception(failure.Cause);
        // Set this before the first await, so that OnConnectionException ignores further failures.
        CurrentState = State.Error;
        if (failure.Type == ErrorType.UpdateRequired)
        {
            // The start of the game awaits the first login, and explains this error. Nothing awaits later logins, so read it here, or it counts as unobserved.
            _authCompletion!.TrySetException(failure.Cause);
            _ = _authCompletion.Task.Exception;
        }

        // The player has already seen the results of most unanswered requests. The loss of one is hardly noticeable, but if there are more, the game restarts.
        // Error reports count as requests, too. Check this before Suspend, which fails all requests that were sent.
        bool canLogInAgain = failure.Type == ErrorType.Disconnected && !_reconnecting && Outstanding <= 1;
        await Suspend();
        if (!canLogInAgain)
        {
            await End(failure);
            return false;
        }
        _reconnecting = true; // Reset when the login succeeds. If it fails, the connection ends.
        Log("Will try to reconnect");
        OnWaitReconnect();
        TrackError(failure.Type, tryReconnect: true, _currentMethod);
        return true;
    }

    async Task End(ConnectionFailure failure)
    {
        if (!failure.IsNormal)
            FirebaseWrapper.Exception(new InvalidOperationException($"Connection Exception: {failure.Type} in {_currentMethod}", failure.Cause));
        TrackError(failure.Type, tryReconnect: false, _currentMethod);
        await OnCriticalError(failure.Type, failure.Error, failure.Cause);
    }

    /// <summary>Closes the transport and stops the game time until the next login. Unanswered requests fail, but unsent ones are kept.</summary>
    async Task Suspend()
    {
        // If the time went on, the game would try to complete promotions that end. The server does that itself, and would refuse the requests.
        profile.SyncWithServerTime(profile.time, force: false, frozen: true);
        await SilentDisconnect();
        ResetAllQueueReceive();
    }
}
