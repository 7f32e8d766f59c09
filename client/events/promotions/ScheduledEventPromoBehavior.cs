using Corvane.Gui;
using Corvane.Shell;
using Corvane.Tutorials;

namespace Corvane.Events;

/// <summary>An event that runs repeatedly by a schedule, and is announced before it starts.</summary>
public interface IScheduledEventPromoBehavior : IEventPromoBehavior
{
    bool IsAnnounceTime { get; }
}

/// <inheritdoc cref="IScheduledEventPromoBehavior"/>
/// <remarks>
/// The same instance serves all runs of the event. Each run goes through these phases:
/// <list type="number">
/// <item>It is announced (<see cref="IsAnnounceTime"/>). The event has no icon yet, and can't be opened.</item>
/// <item>It has started. The player can open the event after its tutorial.</item>
/// <item>Its time is up. If the event has results, they are shown (<see cref="NeedFinalize"/>, ScheduledEventPromoBehavior.Results.cs).</item>
/// <item>It is over. <see cref="InvalidatePromo"/> waits for the next run.</item>
/// </list>
/// </remarks>
public abstract partial class ScheduledEventPromoBehavior<T, TProgress>(T data) : EventPromoBehaviour<T, TProgress>(data), IScheduledEventPromoBehavior
    where T : EventData, IEventDataWithAnnounce where TProgress : ScheduledEventPromoProgress<T>
{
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
        // Progress that Complete hasn't removed is kept until an hour after its EndTime.
        if (progress == null && Progress is { } ended && !(ended.EndTime + Duration.Hours(1)).Passed)
            progress = ended;
        base.UpdateProgress(progress);
        Timer.SetTimeout(ref _announceTimer, () => OnAnnounceTimer().Forget(), IsAnnounceTime ? Data.NearestSchedule.startTime : null);
    }

    /// <summary>Waits for the next run if the last one is over. Always returns true, because this instance is also needed then.</summary>
    public override bool InvalidatePromo()
    {
        // If the next run is already being started, there is nothing to wait for.
        if (CreateInProgress)
            return true;
        if (HasProgressData && promoState != PromoState.Active)
            UpdateProgress(null);
        // The next run has to wait while this one is active, or while UpdateProgress keeps its progress for the results.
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

    /// <summary>Opens the screen that explains the event. Events without such a screen don't override this.</summary>
    public virtual void ShowTipsScreen() { }

    /// <summary>Called when an announced run starts. Shows the event's icon and, as soon as possible, starts the event's tutorial.</summary>
    protected virtual Task OnAnnounceTimer()
    {
        EventManager.Instance.Dispatch(new EventIconView.EventViewUpdate());
        return AutoScreenSystem.TryShowScreens();
    }

    /// <summary>Opens the event's main screen, or shows results that the player hasn't seen yet.</summary>
    /// <returns>The main screen. Null if it can't be opened now, or after the results.</returns>
    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow)
    {
        if (NeedFinalize)
        {
            await (CheckPromoFinish() ?? Task.CompletedTask);
            return null;
        }
        if (IsActivePromo && IsAnnounceTime)
            return null;
        // When the event is over, its main screen shows the results, so it needs no tutorial.
        bool needsTutorial = IsActivePromo && !FinishedIntroTutorial && !IntroTutorialInProgress;
        return needsTutorial ? null : await ShowMainScreen(CreateScreenData(autoshow));
    }
}
