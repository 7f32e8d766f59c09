namespace Corvane.Events;

// Ends the promotion when its time is up:
// 1. A timer calls CloseScreensAndEnd. Screens with rewards stay open until the player closes them. The others close, or show an event's results.
// 2. OnCompleteTimer follows. An offer ends now. An event may have to show its results first (ScheduledEventPromoBehavior.Results.cs), and the town week
//    the last page of its newspaper (CoreEventPromoBehaviour.OnPromoChanged). They end when CheckPromoFinish is called after that.
// 3. In both cases, Complete marks the promotion as over, and OnComplete tells the server.
public partial class PromoBehaviour
{
    Timer? _completeTimer;

    /// <summary>Whether the request that ends the promotion is running, or still waits for earlier requests.</summary>
    bool _completeRequestInProgress;

    /// <summary>Screens of the promotion subscribe to this. Most of them close when its time is up.</summary>
    public PromoEnd Ended => field ??= new(this);

    /// <summary>The lock that keeps the promotion from ending. Events hold it while their results are being determined.</summary>
    protected NestedLock CompleteLock { get; } = new();

    /// <summary>Ends the promotion if its time is up.</summary>
    /// <returns>A task that completes when the promotion has ended. Null if it doesn't end now.</returns>
    public virtual Task? CheckPromoFinish() => HasProgressData && TimeRange is { passed: true } ? Complete() : null;

    /// <summary>Ends the promotion if it is over and nothing prevents its end.</summary>
    /// <inheritdoc cref="CheckPromoFinish"/>
    protected Task? Complete()
    {
        if (CompleteLock.Locked || promoState != PromoState.Active || Progress is not { CanComplete: true })
            return null;
        // The game treats the promotion as over from now on, without waiting for the server.
        Progress = null;
        return OnComplete();
    }

    /// <summary>Called when the promotion's time is up, after its screens have closed or shown the results.</summary>
    protected virtual void OnCompleteTimer() => Complete()?.Forget();

    /// <summary>Reads the promotion's end from its progress, and sets the timer for it. Returns true if the end has changed.</summary>
    bool TryUpdateTimeRange()
    {
        if (Progress is not ITimedPromoProgress { HasTimeout: true, EndTime: var end } || TimeRange?.end == end)
            return false;
        bool wasRunning = TimeRange is { passed: false };
        TimeRange = new(Progress.started, end);
        StopWaitingForEnd();
        if (!end.Passed)
            // A Timer always calls back one second late.
            _completeTimer = Timer.SetTimeout(() => CloseScreensAndEnd().Forget(), end - Duration.Seconds(1));
        else if (wasRunning)
            // Operators can move the end of a running promotion into the past.
            CloseScreensAndEnd().Forget();
        return true;
    }

    void StopWaitingForEnd() => _completeTimer?.Stop();

    async Task CloseScreensAndEnd()
    {
        await Ended.Raise();
        if (!IsDisposed)
            OnCompleteTimer();
    }

    /// <summary>Asks the server to end the promotion. Does nothing if it has already been asked.</summary>
    async Task OnComplete()
    {
        // The profile contains the promotion until the request has run. Until then, other changes of the promotions can call this method again.
        if (_completeRequestInProgress)
            return;
        _completeRequestInProgress = true;
        using var end = new Finally(() => _completeRequestInProgress = false);
        await new Promotions.CompletePromo { data = data };
    }
}
