using Corvane.Gui;

namespace Corvane.Events;

/// <summary>The client side of a promotion. Starts it when its conditions are met, shows it and ends it.</summary>
/// <remarks>
/// Each promotion that is running or can start has one instance, from login to restart. It goes through these phases:
/// <list type="number">
/// <item><see cref="Progress"/> is null. The instance waits for the promotion's requirements or triggers.</item>
/// <item>The promotion runs: <see cref="Progress"/> is set, and <see cref="IsActiveTimeRange"/> is true.</item>
/// <item>Its time is up: <see cref="IsActiveTimeRange"/> is false. <see cref="Complete"/> ends the promotion, for events after their results.</item>
/// <item>It has ended: <see cref="InvalidatePromo"/> starts again with the first phase, or disposes of the instance if there is no further run.</item>
/// </list>
/// Other parts of this class open the promotion's screens (Showing, ForceShow), sell its product (Selling), announce its end (Tips), and close the screens
/// then (Ending).
/// </remarks>
public partial class PromoBehaviour(PromoData data) : IDisposable
{
    /// <summary>The queue that starts promotions one after another. Many promotions exclude each other, so the server would refuse the second one.</summary>
    static readonly PerRun<OperationQueue> Starts = new(() => new());

    /// <summary>The wait for the conditions under which the promotion can start. Null if it isn't waiting.</summary>
    IAwaitable? _prerequisites;

    Timer? _completeTimer;

    /// <summary>Whether the request that ends the promotion is waiting for the server's answer.</summary>
    bool _completeRequestInProgress;

    /// <summary>The triggers that started the promotion, for the server and analytics.</summary>
    PromoTriggers _activateTrigger;

    /// <summary>Raised when a promotion has started, its end time has changed, or it has something new to show.</summary>
    public readonly record struct Changed : EventManager.IEvent;

    public PromoData Data => data;

    /// <summary>The promotion's progress in the player's profile, or null while it isn't running.</summary>
    public PromoProgress? Progress { get; private set; }

    public bool HasProgressData => Progress != null;

    /// <summary>The time in which the promotion runs. Null if it hasn't started or has no end.</summary>
    public TimeRange? TimeRange { get; private set; }

    public PromoState promoState => Promotions.InstanceReadonly.GetState(data, checkRestartable: true);

    public virtual bool IsActivePromo => HasProgressData && IsActiveTimeRange;

    /// <summary>Whether the promotion's time isn't up. Also true before the promotion has started, and if it has no end.</summary>
    public bool IsActiveTimeRange => TimeRange is not { passed: true };

    /// <summary>Whether the promotion still has rewards or results to show after its end.</summary>
    public virtual bool CanShowAfterFinish => false;

    protected bool IsDisposed { get; private set; }

    /// <summary>Whether a request to start the promotion is under way.</summary>
    protected bool CreateInProgress { get; private set; }

    /// <summary>Prevents the promotion from ending. Events hold it while their results are being determined.</summary>
    protected bool CompleteLock { get; set; }

    PromoPrerequisites Prerequisites => new(data);

    protected virtual bool StartIsAvailable => promoState == PromoState.NotStarted;

    public virtual void Init()
    {
        if (HasProgressData)
            OnStart();
        else if (!data.EnabledTriggers)
            WaitToStart();
    }

    public virtual void UpdateProgress(PromoProgress? progress)
    {
        Progress = progress;
        if (TryUpdateTimeRange())
            EventManager.Instance.Dispatch(new Changed());
    }

    public virtual void Dispose()
    {
        IsDisposed = true;
        StopWaiting();
        GC.SuppressFinalize(this);
    }

    /// <summary>Starts the promotion after an action of the player, if its conditions are met. If it is already running, marks its page instead.</summary>
    /// <returns>A task that completes when the promotion has started. Null if it doesn't start, or if an earlier action is already starting it.</returns>
    public Task? CheckRequirementsAndStartPromo(PromoTriggers trigger)
    {
        if (HasProgressData)
            MarkTriggered();
        if (!CheckRequirements())
            return null;
        _activateTrigger |= trigger;
        return CreateInProgress ? null : StartPromo();
    }

    /// <summary>If the promotion is over, forgets its progress and waits for the next run. Called when promotions in the profile have changed.</summary>
    /// <returns>False if the promotion is over and can't run again. The caller must then remove this instance.</returns>
    public virtual bool InvalidatePromo()
    {
        if (!HasProgressData || promoState == PromoState.Active)
            return true;
        UpdateProgress(null);
        if (data.IsRestartable)
        {
            Restart();
            return true;
        }
        Dispose();
        return false;
    }

    /// <summary>Ends the promotion if its time is up.</summary>
    /// <returns>Null if there is nothing to do.</returns>
    public virtual Task? CheckPromoFinish() => HasProgressData && TimeRange is { passed: true } ? Complete() : null;

    public virtual IPromoIconMediator? GetPromoIconMediator() => null;

    /// <summary>Forgets the progress and asks the server to end the promotion.</summary>
    /// <returns>Null if the promotion can't end yet, or has already ended.</returns>
    protected Task? Complete()
    {
        if (CompleteLock || promoState != PromoState.Active || Progress is not { CanComplete: true })
            return null;
        // The promotion counts as over at once, without waiting for the server. If the request fails, the next change in the profile sets the progress again.
        Progress = null;
        return _completeRequestInProgress ? Task.CompletedTask : OnComplete();
    }

    /// <summary>Called when the promotion has started, or is already running at login.</summary>
    protected virtual void OnStart()
    {
        TryUpdateTimeRange();
        EventManager.Instance.Dispatch(new Changed());
    }

    /// <summary>Called when the promotion's time is up and its screens are closed.</summary>
    protected virtual void OnCompleteTimer() => Complete()?.Forget();

    protected virtual bool CheckRequirements() => data.Enabled && !HasProgressData && StartIsAvailable && Prerequisites.AreMet;

    /// <summary>Clears the state of the last run and waits for the next one.</summary>
    protected void Restart()
    {
        StopWaiting();
        TimeRange = null;
        _activateTrigger = 0;
        ClearViewed();
        Init();
    }

    /// <summary>Starts the promotion as soon as its first unmet requirement is met. If there are further ones, waits for these, too.</summary>
    void WaitToStart()
    {
        if (_prerequisites != null)
            return;
        _prerequisites = Prerequisites.WaitForNext();
        _prerequisites.OnCompleted(OnPrerequisitesCompleted);
    }

    void OnPrerequisitesCompleted()
    {
        _prerequisites = null;
        if (CreateInProgress)
            return;
        if (CheckRequirements())
            StartPromo().Forget();
        else if (!HasProgressData && StartIsAvailable && !Prerequisites.AreMet)
            WaitToStart();
    }

    /// <summary>Starts the promotion on the server. Triggers that are reported in the same frame are included in the request.</summary>
    async Task StartPromo()
    {
        CreateInProgress = true;
        using var end = new Finally(() => CreateInProgress = false);
        await Starts.Value.AddIndependent(AskToStart);
    }

    /// <summary>Sends the request that starts the promotion.</summary>
    /// <returns>False if the promotion can't start any more, for example because another promotion that excludes it has just started.</returns>
    async Task<bool> AskToStart()
    {
        if (IsDisposed || Profile.current == null || !CheckRequirements())
            return false;
        await new Promotions.StartPromo { data = data, triggerId = _activateTrigger };
        if (IsDisposed)
            return false;
        ShowAgain();
        OnStart();
        return true;
    }

    /// <summary>Sends the request that ends the promotion.</summary>
    async Task OnComplete()
    {
        _completeRequestInProgress = true;
        using var end = new Finally(() => _completeRequestInProgress = false);
        await new Promotions.CompletePromo { data = data };
    }

    /// <summary>Reads the promotion's end from its progress and sets the timer for it.</summary>
    /// <returns>True if the end has changed.</returns>
    bool TryUpdateTimeRange()
    {
        if (Progress is not ITimedPromoProgress { HasTimeout: true, EndTime: var end } || TimeRange?.end == end)
            return false;
        bool wasRunning = TimeRange is { passed: false };
        Timer.SetTimeout(ref _completeTimer, () => End().Forget(), end.Passed ? null : end - TimerDelay);
        TimeRange = new(Progress.started, end);
        // No timer runs if operators have moved the end of the promotion into the past, so the promotion is ended here.
        if (wasRunning && TimeRange is { passed: true })
            End().Forget();
        return true;
    }

    void StopWaiting()
    {
        Utils.Take(ref _prerequisites)?.Cancel(OnPrerequisitesCompleted);
        _completeTimer?.Stop();
        _completeTimer = null;
    }
}

/// <summary>A <see cref="PromoBehaviour"/> with typed data and progress.</summary>
public abstract class PromoBehaviour<TData, TProgress>(TData data) : PromoBehaviour(data) where TData : PromoData where TProgress : PromoProgress
{
    public new TData Data => data;

    public new TProgress? Progress => (TProgress?)base.Progress;
}
