using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Tutorials;

namespace Corvane.Events;

/// <summary>An event that runs repeatedly by a schedule, and is announced before it starts.</summary>
public interface IScheduledEventPromoBehavior
{
    bool IsAnnounceTime { get; }
}

/// <inheritdoc cref="IScheduledEventPromoBehavior"/>
/// <remarks>
/// A run is announced first (<see cref="IsAnnounceTime"/>). At its start, <see cref="OnAnnounceTimer"/> shows the event's icon. An event with results
/// overrides <see cref="NeedFinalize"/> and <see cref="FinalizeEventInternal"/>. It ends in these steps:
/// <list type="number">
/// <item>Its time is up: <see cref="NeedFinalize"/> becomes true. <see cref="OnCompleteTimer"/> asks for the automatic screens. If the player is busy, these
/// come later by themselves.</item>
/// <item>One of them calls <see cref="CheckPromoFinish"/>, and thus <see cref="FinalizeEvent"/>.</item>
/// <item><see cref="FinalizeEventInternal"/> determines the results and shows them: <see cref="NeedFinalize"/> becomes false.</item>
/// <item><c>PromoBehaviour.CheckPromoFinish</c> ends the event on the server.</item>
/// <item><see cref="InvalidatePromo"/> waits for the next run.</item>
/// </list>
/// </remarks>
public abstract class ScheduledEventPromoBehavior<T, TProgress>(T data) : EventPromoBehaviour<T, TProgress>(data), IScheduledEventPromoBehavior
    where T : EventData, IEventDataWithAnnounce where TProgress : ScheduledEventPromoProgress<T>
{
    /// <summary>How long this instance keeps the progress after the event's end, so that the player can still look at the results.</summary>
    static readonly Duration ResultTime = Duration.Hours(1);

    Timer? _announceTimer;
    EventPromoIconMediator<T, TProgress>? _mediator;

    /// <summary>Whether the event's next run is announced but hasn't started yet. It can have its progress already. If not, only the schedule knows.</summary>
    public bool IsAnnounceTime => !IsUnscheduled && (Progress is { StartTime.Passed: false } || Data.IsAnnounceTime(Data.NearestSchedule.id));

    /// <summary>Whether the event runs without a schedule. It was then started individually for this player, and isn't announced.</summary>
    bool IsUnscheduled => Progress is { IsEmbed: true };

    /// <summary>Whether the event is over but its results haven't been determined yet. Must be false after <see cref="FinalizeEventInternal"/>.</summary>
    public virtual bool NeedFinalize => false;

    public override bool IsActivePromo => base.IsActivePromo || NeedFinalize;

    public override bool CanPlayEvent => base.CanPlayEvent && !IsAnnounceTime;

    public override bool ShowHUDButton => base.ShowHUDButton && !IsAnnounceTime;

    public override bool CanStartIntroTutorial => MiniGameTutorial.CanStartIntro(this);

    public override void UpdateProgress(PromoProgress? progress)
    {
        // The profile no longer contains the progress of an event that has ended.
        if (progress == null && Progress is { } ended && !(ended.EndTime + ResultTime).Passed)
            progress = ended;
        base.UpdateProgress(progress);
        Timer.SetTimeout(ref _announceTimer, () => OnAnnounceTimer().Forget(), IsAnnounceTime ? Data.NearestSchedule.startTime : null);
    }

    public override void Dispose()
    {
        _announceTimer?.Stop();
        base.Dispose();
    }

    /// <summary>Starts to wait for the event's next run, if the last one is over and its results are no longer shown.</summary>
    /// <returns>Always true, so that the caller keeps this instance for the next run.</returns>
    public override bool InvalidatePromo()
    {
        // A restart would start the event a second time.
        if (CreateInProgress)
            return true;
        if (HasProgressData && promoState != PromoState.Active)
            UpdateProgress(null);
        if (!HasProgressData)
            Restart();
        return true;
    }

    public sealed override bool TryStartIntroTutorial()
    {
        if (!CanStartIntroTutorial)
            return false;
        StartIntroTutorial().Forget();
        return true;
    }

    public override IPromoIconMediator? GetPromoIconMediator() => ShowHUDButton ? _mediator ??= new(this) : null;

    /// <summary>Ends the event if its time is up, and shows its results.</summary>
    /// <returns>A task that completes when the player has closed the results. Null if there is nothing to do, or if the last failure was too recent.</returns>
    public override Task? CheckPromoFinish() => NeedFinalize ? FinalizeEvent() : base.CheckPromoFinish();

    public virtual void ShowTipsScreen() { }

    /// <summary>Plays the tutorial that introduces the event. Events without such a tutorial don't override this.</summary>
    protected virtual Task StartIntroTutorial() => Task.CompletedTask;

    /// <summary>Opens the event's main screen, or shows the results if the event is over.</summary>
    /// <returns>The main screen. Null after the results, before the event has started, or if the player hasn't seen the event's tutorial yet.</returns>
    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow)
    {
        if (NeedFinalize)
        {
            if (CheckPromoFinish() is { } finish)
                await finish;
            return null;
        }
        bool mustWait = IsAnnounceTime || !FinishedIntroTutorial && !IntroTutorialInProgress;
        // An event that is over can always be opened, because its main screen still shows the results.
        if (IsActivePromo && mustWait)
            return null;
        return await ShowMainScreen(CreateScreenData(autoshow));
    }

    /// <summary>Shows the event's results, ends it, and waits until the player has closed the results. Does nothing if an earlier call is running.</summary>
    protected virtual async Task FinalizeEvent()
    {
        if (CompleteLock)
            return;
        // While the results are being determined, the event must not end, because its progress is still needed.
        CompleteLock = true;
        UIScreen? result;
        try
        {
            result = await FinalizeEventInternal();
        }
        finally
        {
            CompleteLock = false;
        }
        // Now that the results are known, NeedFinalize is false and the lock is free, so the event itself can end.
        if (base.CheckPromoFinish() is { } finish)
            await finish;
        if (result != null)
            await result;
    }

    /// <summary>Determines the results, so that <see cref="NeedFinalize"/> becomes false, and opens the screen with the rewards.</summary>
    /// <returns>The screen, or null if there is nothing to show.</returns>
    protected virtual Task<UIScreen?> FinalizeEventInternal() => Task.FromResult<UIScreen?>(null);

    /// <summary>Ends the event and shows its results. If the player is busy, <see cref="PromoSystem.TryFinishEvent"/> does that later.</summary>
    protected override void OnCompleteTimer()
    {
        if (!ScreenController.Instance.IsScreen<MainScreen>() || AutoScreenSystem.Locked)
            return;
        if (NeedFinalize)
            AutoScreenSystem.TryShowScreens().Forget();
        else
            base.OnCompleteTimer();
    }

    /// <summary>Called when an announced event starts. Shows the event's icon and, as soon as possible, starts the event's tutorial.</summary>
    protected virtual Task OnAnnounceTimer()
    {
        EventManager.Instance.Dispatch(new EventIconView.EventViewUpdate());
        return AutoScreenSystem.TryShowScreens();
    }
}
