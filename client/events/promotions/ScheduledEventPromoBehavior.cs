using Corvane.Gui;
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
/// The same instance serves all runs of the event. A run is announced first (<see cref="IsAnnounceTime"/>). At its start, <see cref="OnAnnounceTimer"/>
/// shows the event's icon. ScheduledEventPromoBehavior.Results.cs ends the run, and <see cref="InvalidatePromo"/> waits for the next one.
/// </remarks>
public abstract partial class ScheduledEventPromoBehavior<T, TProgress>(T data) : EventPromoBehaviour<T, TProgress>(data), IScheduledEventPromoBehavior
    where T : EventData, IEventDataWithAnnounce where TProgress : ScheduledEventPromoProgress<T>
{
    /// <summary>Calls <see cref="OnAnnounceTimer"/> at the start of an announced run.</summary>
    Timer? _announceTimer;

    /// <summary>Whether the next run is announced but hasn't started yet. A run that was started for this player alone has no announcement.</summary>
    public bool IsAnnounceTime => Progress switch
    {
        { IsEmbed: true } => false,
        { StartTime.Passed: false } => true,
        _ => Data.IsAnnounceTime(Data.NearestSchedule.id),
    };

    public override bool CanPlayEvent => base.CanPlayEvent && !IsAnnounceTime;
    public override bool ShowHUDButton => base.ShowHUDButton && !IsAnnounceTime;
    public override bool CanStartIntroTutorial => MiniGameTutorial.CanStartIntro(this);

    public override void UpdateProgress(PromoProgress? progress)
    {
        // The profile no longer contains a run that has ended, but the player can look at its results for another hour.
        bool keepsResults = progress == null && Progress is { } ended && !(ended.EndTime + Duration.Hours(1)).Passed;
        base.UpdateProgress(keepsResults ? Progress : progress);
        Timer.SetTimeout(ref _announceTimer, () => OnAnnounceTimer().Forget(), IsAnnounceTime ? Data.NearestSchedule.startTime : null);
    }

    /// <summary>Starts to wait for the event's next run, if the last one is over and its results are no longer shown.</summary>
    /// <returns>Always true, so that the caller keeps this instance for the next run.</returns>
    public override bool InvalidatePromo()
    {
        // While the event is being started, a restart would start it a second time.
        if (CreateInProgress)
            return true;
        if (HasProgressData && promoState != PromoState.Active)
            UpdateProgress(null);
        if (!HasProgressData)
            Restart();
        return true;
    }

    public override void Dispose()
    {
        _announceTimer?.Stop();
        base.Dispose();
    }

    public override IPromoIconMediator? GetPromoIconMediator() => ShowHUDButton ? new EventPromoIconMediator<T, TProgress>(this) : null;

    public sealed override bool TryStartIntroTutorial()
    {
        if (!CanStartIntroTutorial)
            return false;
        StartIntroTutorial().Forget();
        return true;
    }

    /// <summary>Opens the screen that explains the event. Events without such a screen don't override this.</summary>
    public virtual void ShowTipsScreen() { }

    /// <summary>Called when an announced run starts. Shows the event's icon and, as soon as possible, starts the event's tutorial.</summary>
    protected virtual Task OnAnnounceTimer()
    {
        EventManager.Instance.Dispatch(new EventIconView.EventViewUpdate());
        return AutoScreenSystem.TryShowScreens();
    }

    /// <summary>Plays the tutorial that introduces the event. Events without such a tutorial don't override this.</summary>
    protected virtual Task StartIntroTutorial() => Task.CompletedTask;

    /// <summary>Opens the event's main screen. If the event's results haven't been shown yet, shows them instead.</summary>
    /// <returns>The main screen. Null after the results, before the event has started, or if the player hasn't seen the event's tutorial yet.</returns>
    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow)
    {
        if (NeedFinalize)
        {
            await (CheckPromoFinish() ?? Task.CompletedTask);
            return null;
        }
        bool isIntroduced = FinishedIntroTutorial || IntroTutorialInProgress;
        // After the event, its main screen can always be opened, because it shows the results.
        bool canOpen = !IsActivePromo || !IsAnnounceTime && isIntroduced;
        return canOpen ? await ShowMainScreen(CreateScreenData(autoshow)) : null;
    }
}
