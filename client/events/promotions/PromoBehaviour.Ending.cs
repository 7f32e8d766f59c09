namespace Corvane.Events;

// Ends the promotion when its time is up:
// 1. A timer calls CloseScreensAndEnd. The promotion's screens close, but those with rewards stay open until the player has closed them.
// 2. OnCompleteTimer ends the promotion. An event with results shows them first. If the player is busy, an event ends later, when
//    PromoSystem.TryFinishEvent calls CheckPromoFinish.
// Instead of results, the town week shows the last page of its newspaper: see CoreEventPromoBehaviour.OnPromoChanged.
public partial class PromoBehaviour
{
    /// <summary>How much earlier than the promotion's end its timer is set, because timers are one second late.</summary>
    static readonly Duration TimerDelay = Duration.Seconds(1);

    Timer? _completeTimer;

    /// <summary>Whether the request of <see cref="OnComplete"/> hasn't run yet, because it must wait for earlier ones.</summary>
    bool _completeRequestInProgress;

    /// <summary>Screens of the promotion subscribe to this, and close when its time is up.</summary>
    public PromoEnd Ended => field ??= new(this);

    /// <summary>Prevents the promotion from ending. Events hold it while their results are being determined.</summary>
    protected bool CompleteLock { get; set; }

    /// <summary>Ends the promotion if its time is up.</summary>
    /// <returns>A task that completes when the promotion has ended. Null if it doesn't end now.</returns>
    public virtual Task? CheckPromoFinish() => HasProgressData && TimeRange is { passed: true } ? Complete() : null;

    /// <summary>Ends the promotion if it is over and nothing prevents its end.</summary>
    /// <inheritdoc cref="CheckPromoFinish"/>
    protected Task? Complete()
    {
        if (CompleteLock || promoState != PromoState.Active || Progress is not { CanComplete: true })
            return null;
        // The promotion counts as over at once. But its request may have to wait for earlier ones. Until it has run, any change of the player's promotions
        // sets the progress again, so this method may be called a second time.
        Progress = null;
        return _completeRequestInProgress ? Task.CompletedTask : OnComplete();
    }

    /// <summary>Called when the promotion's time is up and its screens are closed.</summary>
    protected virtual void OnCompleteTimer() => Complete()?.Forget();

    /// <summary>Reads the promotion's end from its progress, and sets the timer for it.</summary>
    /// <returns>True if the end has changed.</returns>
    bool TryUpdateTimeRange()
    {
        if (Progress is not ITimedPromoProgress { HasTimeout: true, EndTime: var end } || TimeRange?.end == end)
            return false;
        bool wasRunning = TimeRange is { passed: false };
        TimeRange = new(Progress.started, end);
        Timer.SetTimeout(ref _completeTimer, () => CloseScreensAndEnd().Forget(), end.Passed ? null : end - TimerDelay);
        // Operators can move the end of a running promotion into the past. Then there is no timer.
        if (wasRunning && end.Passed)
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

    /// <summary>Asks the server to end the promotion.</summary>
    async Task OnComplete()
    {
        _completeRequestInProgress = true;
        using var end = new Finally(() => _completeRequestInProgress = false);
        await new Promotions.CompletePromo { data = data };
    }
}
