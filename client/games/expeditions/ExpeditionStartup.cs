using Corvane.Events;
using Corvane.Gui.Shell;

namespace Corvane.Games;

/// <summary>Manages one expedition: creates its <see cref="ActiveExpedition"/> while it runs. Starts and ends it automatically if it has no event.</summary>
sealed class ExpeditionStartup(ExpeditionData data) : IDisposable
{
    /// <summary>Whether the request to start the expedition is in progress. Stays true if refused, so that it isn't repeated before the next login.</summary>
    bool _createInProgress;

    /// <summary>Whether the request that ends the expedition was sent.</summary>
    bool _closed;

    IAwaitable? _prerequisites;
    Timer? _completeTimer;

    /// <summary>Ends the subscription that calls <see cref="Leave"/> at the end of the event. Null if there is no subscription.</summary>
    Action? _unfollow;

    public ActiveExpedition? Active { get; private set; }

    bool CanStart => !_createInProgress && Active is null && data.accessibility == ObjectAccessibility.AutoStart && data.GetRequirement() is null;

    public void Init()
    {
        if (Active != null || _prerequisites != null)
            return;
        _prerequisites = Await.GetAwaiter(data);
        _prerequisites.OnCompleted(OnPrerequisitesCompleted);
    }

    public void Dispose()
    {
        Utils.Take(ref _prerequisites)?.Cancel(OnPrerequisitesCompleted);
        _completeTimer?.Stop();
        StopActive();
    }

    public void UpdateProgress()
    {
        _completeTimer?.Stop();
        if (!Expeditions.InstanceReadonly.TryGetExpeditionProgress(data, out var run))
        {
            StopActive();
            if (!Expeditions.InstanceReadonly.IsExpeditionCompleted(data) && CanStart)
                StartExpedition().Forget();
            return;
        }
        if (run.IsOver)
        {
            StopActive();
            if (data.accessibility == ObjectAccessibility.AutoStart)
                CloseExpedition().Forget();
            return;
        }
        if (!run.endTime.IsNull)
            _completeTimer = Timer.SetTimeout(UpdateProgress, run.endTime);
        if (!TryGetEvent(out var promo))
        {
            StopActive();
            return;
        }
        _unfollow ??= promo?.Ended.Follow(Leave);
        (Active ??= new(data, promo)).UpdateProgress(run);
    }

    /// <param name="promo">The event, or null if the expedition needs none.</param>
    /// <returns>False if the expedition belongs to an event that isn't running any more.</returns>
    bool TryGetEvent(out ExpeditionEventPromoBehaviour? promo)
    {
        promo = null;
        if (data.accessibility != ObjectAccessibility.SpecialEvent)
            return true;
        var events = PromoSystem.GameEvents.OfType<ExpeditionEventPromoBehaviour>();
        if (!events.Any())
            Log.Error("No active expedition events");
        promo = events.FirstOrDefault(running => data.Equals(running.ExpeditionData));
        return promo is { NeedFinalize: false };
    }

    void OnPrerequisitesCompleted()
    {
        _prerequisites = null;
        if (CanStart && Expeditions.InstanceReadonly.GetExpeditionState(data) == ExpeditionState.NotStarted)
            StartExpedition().Forget();
    }

    async Task StartExpedition()
    {
        _createInProgress = true;
        await new Expeditions.StartExpedition { id = data };
        _createInProgress = false;
    }

    async Task CloseExpedition()
    {
        if (_closed)
            return;
        _closed = true;
        await new Expeditions.CompleteExpedition { id = data };
    }

    /// <summary>Stops the expedition at the end of its event. If the player is on the map, all screens above the map close.</summary>
    async Task Leave()
    {
        bool isHere = Active is { IsHere: true };
        StopActive();
        if (isHere && MainScreen.Instance is { } main)
            await PromoEnd.Uncover(main);
    }

    void StopActive()
    {
        Utils.Take(ref _unfollow)?.Invoke();
        var ended = Active;
        Active = null;
        ended?.Dispose();
    }
}
