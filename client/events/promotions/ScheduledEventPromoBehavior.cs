using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Shell;
using Corvane.Tutorials;

namespace Corvane.Events;

/// <summary>An event that comes again and again, and is announced before it begins.</summary>
public interface IScheduledEventPromoBehavior
{
    bool IsAnnounceTime { get; }
}

/// <inheritdoc cref="IScheduledEventPromoBehavior"/>
public abstract class ScheduledEventPromoBehavior<T, TProgress>(T data) : EventPromoBehaviour<T, TProgress>(data), IScheduledEventPromoBehavior
    where T : EventData, IEventDataWithAnnounce where TProgress : ScheduledEventPromoProgress<T>
{
    /// <summary>What was reached can be looked at for so long after the end.</summary>
    static readonly Duration ResultTime = Duration.Hours(1);

    Timer? _announceTimer;
    EventPromoIconMediator<T, TProgress>? _mediator;

    /// <summary>A run that was begun before may also be still to come: the clock was ahead, or is behind.</summary>
    public bool IsAnnounceTime => Progress is not { IsEmbed: true } && (Progress is { StartTime.Passed: false } || Data.IsAnnounceTime(Data.NearestSchedule.id));

    /// <summary>It is over, and what was reached in it is still to be counted up.</summary>
    public virtual bool NeedFinalize => false;

    public override bool IsActivePromo => base.IsActivePromo || NeedFinalize;

    public override bool CanPlayEvent => base.CanPlayEvent && !IsAnnounceTime;

    public override bool ShowHUDButton => base.ShowHUDButton && !IsAnnounceTime;

    public override bool CanStartIntroTutorial => MiniGameTutorial.CanStartIntro(this);

    public override void UpdateProgress(PromoProgress? progress)
    {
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

    /// <summary>It always stays, for its next run.</summary>
    public override bool InvalidatePromo()
    {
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

    public override Task? CheckPromoFinish() => NeedFinalize ? FinalizeEvent() : base.CheckPromoFinish();

    /// <summary>Tells the rules of the event.</summary>
    public virtual void ShowTipsScreen()
    {
    }

    /// <summary>The lesson of <see cref="EventPromoBehaviour{T, TP}.IntroTutorialId"/>.</summary>
    protected virtual Task StartIntroTutorial() => Task.CompletedTask;

    /// <summary>Whoever hasn't been introduced to it has to begin there.</summary>
    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow)
    {
        if (NeedFinalize)
        {
            await (CheckPromoFinish() ?? Task.CompletedTask);
            return null;
        }
        if (IsActivePromo && (IsAnnounceTime || !FinishedIntroTutorial && !IntroTutorialInProgress))
            return null;
        return await ShowMainScreen(CreateScreenData(autoshow));
    }

    /// <summary>Counts it up and ends it. One call at a time does so.</summary>
    protected virtual async Task FinalizeEvent()
    {
        if (CompleteLock)
            return;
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
        if (base.CheckPromoFinish() is { } finish)
            await finish;
        if (result != null)
            await result;
    }

    /// <returns>Shows what the player got in the end; null when that is nothing.</returns>
    protected virtual Task<UIScreen?> FinalizeEventInternal() => Task.FromResult<UIScreen?>(null);

    /// <summary>Whoever is busy elsewhere sees the end when they come back.</summary>
    protected override void OnCompleteTimer()
    {
        if (!ScreenController.Instance.IsScreen<MainScreen>() || AutoScreenSystem.Locked)
            return;
        if (NeedFinalize)
            AutoScreenSystem.TryShowScreens().Forget();
        else
            base.OnCompleteTimer();
    }

    /// <summary>What was announced begins. Its icon opens nothing before the player was introduced to it.</summary>
    protected virtual Task OnAnnounceTimer()
    {
        EventManager.Instance.Dispatch(new EventIconView.EventViewUpdate());
        return AutoScreenSystem.TryShowScreens();
    }
}
