using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Games;

/// <summary>Follows one expedition in the player's profile. While the expedition runs, there is an <see cref="ActiveExpedition"/> for it.</summary>
/// <remarks>Also starts and ends the expedition in the profile if it has no event. Otherwise, <see cref="ExpeditionEventPromoBehaviour"/> does that.</remarks>
sealed class ExpeditionStartup(ExpeditionData data) : IDisposable
{
    /// <summary>Whether the request that starts the expedition is in progress, or was refused.</summary>
    bool _createInProgress;

    /// <summary>Whether the request that ends the expedition was sent.</summary>
    bool _closed;

    IAwaitable? _prerequisites;
    Timer? _completeTimer;
    ActiveExpedition? _active;

    /// <summary>Ends the subscription that calls <see cref="Leave"/> at the end of the event. Null if there is no subscription.</summary>
    Action? _unfollow;

    public ActiveExpedition? Active => _active;

    bool NeedsEvent => data.accessibility == ObjectAccessibility.SpecialEvent;

    bool CanStart => !NeedsEvent && !_createInProgress && data.GetRequirement() is null
        && Expeditions.InstanceReadonly.GetExpeditionState(data) == ExpeditionState.NotStarted;

    /// <summary>Starts the expedition as soon as the player has the required level. Called once, after the login.</summary>
    public void Init()
    {
        // UpdateProgress isn't called for a new level, because the level doesn't belong to the progress of expeditions.
        _prerequisites = Await.GetAwaiter(data);
        _prerequisites.OnCompleted(OnPrerequisitesCompleted);
    }

    public void Dispose()
    {
        _prerequisites?.Cancel(OnPrerequisitesCompleted);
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
            StartExpedition().Forget();
            return;
        }
        if (run.IsOver)
        {
            StopActive();
            CloseExpedition().Forget();
            return;
        }
        if (!run.endTime.IsNull)
            _completeTimer = Timer.SetTimeout(UpdateProgress, run.endTime);
        var promo = NeedsEvent ? FindEvent() : null;
        if (NeedsEvent && promo == null)
        {
            StopActive();
            return;
        }
        _unfollow ??= promo?.Ended.Follow(Leave);
        _active ??= new(data, promo);
        _active.UpdateProgress(run);
    }

    void OnPrerequisitesCompleted() => StartExpedition().Forget();

    /// <summary>Starts the expedition in the profile. Does nothing if that isn't possible yet, or if the expedition was started before.</summary>
    async Task StartExpedition()
    {
        if (!CanStart)
            return;
        _createInProgress = true;
        await new Expeditions.StartExpedition { id = data };
        // If the request is refused, this isn't reached, so that the request isn't repeated before the next login.
        _createInProgress = false;
    }

    /// <summary>Ends the expedition in the profile. Does nothing if its event does that, or if the request was already sent.</summary>
    async Task CloseExpedition()
    {
        if (NeedsEvent || _closed)
            return;
        _closed = true;
        await new Expeditions.CompleteExpedition { id = data };
    }

    /// <summary>Returns the event of the expedition, or null if the event is over.</summary>
    ExpeditionEventPromoBehaviour? FindEvent()
    {
        var events = PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>();
        if (!events.Any())
            Log.Error("No active expedition events");
        var promo = events.FirstOrDefault(running => data.Equals(running.ExpeditionData));
        return promo is { NeedFinalize: false } ? promo : null;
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
