using Corvane.Gui;
using Corvane.Gui.Shell;

namespace Corvane.Events;

/// <summary>An event. It comes again and again, and is announced before it begins.</summary>
public abstract class ScheduledEventPromoBehavior<T, TProgress>(T data) : PromoBehaviour<T, TProgress>(data)
    where T : EventData, IEventDataWithAnnounce where TProgress : ScheduledEventPromoProgress<T>
{
    /// <summary>What was reached can be looked at for so long after the end.</summary>
    static readonly Duration ResultTime = Duration.Hours(1);

    Timer? _announceTimer;

    public bool IsAnnounceTime => Progress is not { IsEmbed: true } && Data.IsAnnounceTime(Data.NearestSchedule.id);

    public override void UpdateProgress(PromoProgress? progress)
    {
        if (progress == null && Progress is { } ended && !(ended.EndTime + ResultTime).Passed)
            progress = ended;
        base.UpdateProgress(progress);
        _announceTimer?.Stop();
        _announceTimer = IsAnnounceTime ? Timer.SetTimeout(OnAnnounceTimer, Data.NearestSchedule.startTime) : null;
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

    /// <summary>Whoever is busy elsewhere sees the end when they come back.</summary>
    protected override void OnCompleteTimer()
    {
        if (ScreenController.Instance.IsScreen<MainScreen>())
            base.OnCompleteTimer();
    }

    static void OnAnnounceTimer() => EventManager.Instance.Dispatch(new EventIconView.EventViewUpdate());
}
