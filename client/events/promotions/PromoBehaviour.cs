namespace Corvane.Events;

/// <summary>The client side of a promotion. Starts it when its conditions are met, shows it and ends it.</summary>
/// <remarks>
/// Each promotion that is running or can start has one instance, from login to restart. It goes through these phases:
/// <list type="number">
/// <item><see cref="Progress"/> is null. The instance waits until the promotion can start (PromoBehaviour.Starting.cs).</item>
/// <item>The promotion runs: <see cref="Progress"/> is set, and <see cref="IsActiveTimeRange"/> is true. Meanwhile, other parts of this class open its
/// screens (Showing, ForceShow), sell its product (Selling), send its requests (Requests) and announce its end (Tips).</item>
/// <item>Its time is up: <see cref="IsActiveTimeRange"/> is false. After the results, if any, <see cref="Complete"/> ends the promotion (Ending).</item>
/// </list>
/// A promotion can also end before its time is up, for example because its only product was bought. <see cref="InvalidatePromo"/> notices that.
/// </remarks>
public partial class PromoBehaviour(PromoData data) : IDisposable
{
    Action? _unsubscribe;

    /// <summary>Raised when a promotion has started, its end time or content has changed, or it is hidden or shown again.</summary>
    public readonly record struct Changed : EventManager.IEvent;

    public PromoData Data => data;

    /// <summary>The promotion's progress in the player's profile, or null while it isn't running.</summary>
    public PromoProgress? Progress { get; private set; }

    public bool HasProgressData => Progress != null;

    /// <summary>The time in which the promotion runs. Null if it hasn't started or has no end.</summary>
    public TimeRange? TimeRange { get; private set; }

    /// <summary>The promotion's state in the player's profile. After its end, a promotion that can run again counts as not started.</summary>
    public PromoState promoState => Promotions.InstanceReadonly.GetState(data, checkRestartable: true);

    /// <summary>Whether the promotion is running or announced. Subclasses extend this beyond its end, for example until an event's results are known.</summary>
    public virtual bool IsActivePromo => HasProgressData && IsActiveTimeRange;

    /// <summary>Whether the promotion's time isn't up. Also true before the promotion has started, and if it has no end.</summary>
    public bool IsActiveTimeRange => TimeRange is not { passed: true };

    /// <summary>Whether the promotion still has rewards or results to show after its end.</summary>
    public virtual bool CanShowAfterFinish => false;

    protected bool IsDisposed { get; private set; }

    /// <summary>Continues the promotion if it is running. Otherwise waits until it can start, unless an action of the player must trigger it.</summary>
    /// <remarks>Called once, and again by <see cref="Restart"/>.</remarks>
    public virtual void Init()
    {
        if (HasProgressData)
            OnStart();
        else if (!data.EnabledTriggers)
            WaitToStart();
    }

    /// <summary>Sets the progress from the player's profile, or null if the promotion has ended. Called after each change of the player's promotions.</summary>
    public virtual void UpdateProgress(PromoProgress? progress)
    {
        Progress = progress;
        if (TryUpdateTimeRange())
            EventManager.Instance.Dispatch(new Changed());
    }

    /// <summary>Checks whether the profile still contains the promotion. If not, forgets its progress and waits for the next run.</summary>
    /// <returns>False if the promotion has ended and can't run again. The caller must then remove this instance.</returns>
    public virtual bool InvalidatePromo()
    {
        // If Complete has ended the promotion, the progress is already null. The next run then starts with a trigger, or after the next login.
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

    public virtual void Dispose()
    {
        IsDisposed = true;
        _unsubscribe?.Invoke();
        StopWaitingToStart();
        StopWaitingForEnd();
        GC.SuppressFinalize(this);
    }

    public virtual IPromoIconMediator? GetPromoIconMediator() => null;

    /// <summary>Called when the promotion has started, or is already running at login.</summary>
    protected virtual void OnStart()
    {
        TryUpdateTimeRange();
        EventManager.Instance.Dispatch(new Changed());
        _unsubscribe?.Invoke();
        _unsubscribe = Subscribe();
    }

    /// <summary>Subscribes to changes that matter to the promotion. Returns an action that unsubscribes, or null. Callbacks can come after the run.</summary>
    protected virtual Action? Subscribe() => null;

    /// <summary>Clears the state of the last run and waits for the next one.</summary>
    protected void Restart()
    {
        StopWaitingToStart();
        StopWaitingForEnd();
        TimeRange = null;
        _activateTrigger = 0;
        ClearViewed();
        Init();
    }
}

/// <summary>A <see cref="PromoBehaviour"/> with typed data and progress.</summary>
public abstract class PromoBehaviour<TData, TProgress>(TData data) : PromoBehaviour(data) where TData : PromoData where TProgress : PromoProgress
{
    public new TData Data => data;

    public new TProgress? Progress => (TProgress?)base.Progress;
}
