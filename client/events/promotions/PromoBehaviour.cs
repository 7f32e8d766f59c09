using Corvane.Gui;
using Corvane.Modules;

namespace Corvane.Events;

/// <summary>What a promotion does on the player's side: it begins when its time has come or something calls for it, is shown, and ends.</summary>
/// <remarks>Each configuration has one from login to restart, whether it runs or not.</remarks>
public partial class PromoBehaviour(PromoData data) : IDisposable
{
    /// <summary>One after the other: many of them exclude each other, and the server refuses what comes too late.</summary>
    static readonly PerRun<OperationQueue> Starts = new(() => new());

    IAwaitable? _prerequisites;
    Timer? _completeTimer;
    bool _completeRequestInProgress;

    /// <summary>What the player did that made it begin.</summary>
    PromoTriggers _activateTrigger;

    /// <summary>A promotion has begun, ends at another time than before, or has something to show again.</summary>
    public readonly record struct Changed : EventManager.IEvent;

    public PromoData Data => data;

    /// <summary>None while it doesn't run.</summary>
    public PromoProgress? Progress { get; private set; }

    public bool HasProgressData => Progress != null;

    /// <summary>In which it runs. None without an end.</summary>
    public TimeRange? TimeRange { get; private set; }

    public PromoState promoState => Promotions.InstanceReadonly.GetState(data, checkRestartable: true);

    public virtual bool IsActivePromo => HasProgressData && IsActiveTimeRange;

    public bool IsActiveTimeRange => TimeRange is not { passed: true };

    /// <summary>It has ended, and still has something to give.</summary>
    public virtual bool CanShowAfterFinish => false;

    protected bool IsDisposed { get; private set; }

    /// <summary>The server is being asked to start it.</summary>
    protected bool CreateInProgress { get; private set; }

    /// <summary>One end at a time.</summary>
    protected bool CompleteLock { get; set; }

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

    /// <summary>The player has done something that it may begin with.</summary>
    /// <returns>Ends when it has begun; null when it doesn't.</returns>
    public Task? CheckRequirementsAndStartPromo(PromoTriggers trigger)
    {
        _isCalledAgain |= HasProgressData;
        if (!CheckRequirements())
            return null;
        _activateTrigger |= trigger;
        return CreateInProgress ? null : StartPromo();
    }

    /// <summary>The profile's promotions have changed.</summary>
    /// <returns>False when it can't run any more.</returns>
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

    /// <summary>It is over: ends it.</summary>
    /// <returns>Null when there is nothing to do.</returns>
    public virtual Task? CheckPromoFinish() => HasProgressData && TimeRange is { passed: true } ? Complete() : null;

    public virtual IPromoIconMediator? GetPromoIconMediator() => null;

    /// <returns>Null when it can't end yet, or already does.</returns>
    protected Task? Complete()
    {
        if (CompleteLock || promoState != PromoState.Active || Progress is not { CanComplete: true })
            return null;
        CompleteLock = true;
        try
        {
            return OnComplete();
        }
        finally
        {
            CompleteLock = false;
        }
    }

    /// <summary>It runs, and the player's side follows it from now on.</summary>
    protected virtual void OnStart()
    {
        TryUpdateTimeRange();
        EventManager.Instance.Dispatch(new Changed());
    }

    /// <summary>Its time is up, and its windows are closed.</summary>
    protected virtual void OnCompleteTimer() => Complete()?.Forget();

    /// <summary>Nothing stands in the way of the next run.</summary>
    protected virtual bool CheckRequirements() => data.Enabled && !HasProgressData && StartIsAvailable && FirstRequirement() is null;

    /// <summary>Waits for the next run.</summary>
    protected void Restart()
    {
        StopWaiting();
        TimeRange = null;
        (_activateTrigger, _isWindowShown) = (0, false);
        Init();
    }

    /// <summary>Each time of the run that comes next by then: the one before may be over.</summary>
    Requirement? FirstRequirement()
    {
        var requirement = data.GetRequirement(data.NearestSchedule.id);
        while (requirement is not null && !requirement.Check())
            requirement = requirement.next;
        return requirement;
    }

    void WaitToStart()
    {
        if (_prerequisites != null)
            return;
        _prerequisites = FirstRequirement() is { } missing ? UntilMet(missing) : AlwaysAwaitable.Instance;
        _prerequisites.OnCompleted(OnPrerequisitesCompleted);
    }

    /// <summary>Whoever pays for the first time gets the offers for payers at once.</summary>
    static IAwaitable UntilMet(Requirement missing) => missing.type == Requirement.Type.Paying
        ? Await.GetAwaiter<Payments>(_ => !missing.Check())
        : Await.GetSingleRequirementAwaiter(missing);

    void OnPrerequisitesCompleted()
    {
        _prerequisites = null;
        if (CreateInProgress)
            return;
        if (CheckRequirements())
            StartPromo().Forget();
        else if (!HasProgressData && StartIsAvailable && FirstRequirement() is not null)
            WaitToStart();
    }

    /// <summary>What calls for it in the same frame is told to the server as well.</summary>
    async Task StartPromo()
    {
        CreateInProgress = true;
        try
        {
            await Starts.Value.AddIndependent(AskToStart);
        }
        finally
        {
            CreateInProgress = false;
        }
    }

    /// <returns>Whether it runs. Another one that has just begun may keep it from that.</returns>
    async Task<bool> AskToStart()
    {
        if (IsDisposed || Profile.current == null || !CheckRequirements())
            return false;
        await new Promotions.StartPromo { data = data, triggerId = _activateTrigger };
        if (IsDisposed)
            return false;
        _needToShow = true;
        OnStart();
        return true;
    }

    async Task OnComplete()
    {
        Progress = null;
        if (_completeRequestInProgress)
            return;
        _completeRequestInProgress = true;
        try
        {
            await new Promotions.CompletePromo { data = data };
        }
        finally
        {
            _completeRequestInProgress = false;
        }
    }

    /// <returns>Whether it ends at another time than before.</returns>
    bool TryUpdateTimeRange()
    {
        if (Progress is not ITimedPromoProgress { HasTimeout: true } timed || TimeRange is { } known && known.end == timed.EndTime)
            return false;
        bool wasRunning = TimeRange is { passed: false };
        Timer.SetTimeout(ref _completeTimer, () => End().Forget(), timed.EndTime.Passed ? null : timed.EndTime - TimerDelay);
        TimeRange = new(Progress.started, timed.EndTime);
        // Operators may have cut it short.
        if (wasRunning && TimeRange is { passed: true })
            End().Forget();
        return true;
    }

    void StopWaiting()
    {
        _prerequisites?.Cancel(OnPrerequisitesCompleted);
        _prerequisites = null;
        _completeTimer?.Stop();
        _completeTimer = null;
    }
}

/// <summary>Knows the kind of its promotion.</summary>
public abstract class PromoBehaviour<TData, TProgress>(TData data) : PromoBehaviour(data) where TData : PromoData where TProgress : PromoProgress
{
    public new TData Data => data;

    public new TProgress? Progress => (TProgress?)base.Progress;
}
