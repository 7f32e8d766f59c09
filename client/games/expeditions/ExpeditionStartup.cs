using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Games;

/// <summary>Follows one expedition in the player's profile. While the expedition runs, there is an <see cref="ActiveExpedition"/> for it.</summary>
sealed class ExpeditionStartup(ExpeditionData data) : IDisposable
{
    /// <summary>Starts and ends the expedition in the profile. Null if its event does that (<see cref="ExpeditionEventPromoBehaviour"/>).</summary>
    readonly ExpeditionAutoStart? _autoStart = data.accessibility == ObjectAccessibility.AutoStart ? new(data) : null;

    Timer? _completeTimer;
    ActiveExpedition? _active;

    /// <summary>Ends the subscription to the end of the event. Null if there is no subscription.</summary>
    Action? _unfollow;

    public ActiveExpedition? Active => _active;

    /// <summary>Starts the expedition as soon as the player can go there. Called once, after the login.</summary>
    public void Init() => _autoStart?.Init();

    public void Dispose()
    {
        _autoStart?.Dispose();
        _completeTimer?.Stop();
        StopActive();
    }

    /// <summary>Starts, updates or stops the expedition, as its progress in the profile requires. Called when the progress changes or its time is up.</summary>
    public void UpdateProgress()
    {
        _completeTimer?.Stop();
        if (!Expeditions.InstanceReadonly.TryGetExpeditionProgress(data, out var run))
        {
            StopActive();
            _autoStart?.StartExpedition().Forget();
        }
        else if (run.IsOver)
        {
            StopActive();
            _autoStart?.CloseExpedition().Forget();
        }
        else
        {
            if (!run.endTime.IsNull)
                _completeTimer = Timer.SetTimeout(UpdateProgress, run.endTime);
            if (data.accessibility == ObjectAccessibility.AutoStart)
                _active ??= new(data, eventBehaviour: null);
            else
                FollowEvent();
            _active?.UpdateProgress(run);
        }
    }

    /// <summary>Creates the <see cref="ActiveExpedition"/> if the expedition's event is running. Otherwise stops it.</summary>
    void FollowEvent()
    {
        ExpeditionEventPromoBehaviour[] events = [.. PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>()];
        if (events.Length == 0)
            Log.Error("No active expedition events");
        if (Array.Find(events, running => data.Equals(running.ExpeditionData)) is { NeedFinalize: false } promo)
        {
            _active ??= new(data, promo);
            _unfollow ??= promo.Ended.Follow(Leave);
        }
        else
            StopActive();
    }

    /// <summary>Stops the expedition at the end of its event. If the player is on the map, all screens above the map close.</summary>
    async Task Leave()
    {
        // Read first, because the map no longer belongs to the expedition after that.
        bool isHere = Active is { IsHere: true };
        StopActive();
        if (isHere && MainScreen.Instance is { } main)
            await ForcedClosing.Uncover(main);
    }

    void StopActive()
    {
        Utils.Take(ref _unfollow)?.Invoke();
        Utils.Take(ref _active)?.Dispose();
    }
}
