using Corvane.Events;
using Corvane.Gui;
using Corvane.Gui.Games;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.World;

namespace Corvane.Games;

/// <summary>Follows one expedition from login to restart, whether it runs or not. What starts by itself is started, and ended, from here.</summary>
sealed class ExpeditionStartup(ExpeditionData data) : IDisposable
{
    /// <summary>A start was sent. One that was refused isn't repeated before the next login.</summary>
    bool _createInProgress;

    /// <summary>Its end was dealt with.</summary>
    bool _closed;

    IAwaitable? _prerequisites;
    Timer? _completeTimer;

    /// <summary>None while it doesn't run.</summary>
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
        _prerequisites?.Cancel(OnPrerequisitesCompleted);
        _prerequisites = null;
        _completeTimer?.Stop();
        StopActive();
    }

    /// <param name="force">Leaves the screens alone when it is over.</param>
    public void UpdateProgress(bool force)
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
            CloseExpedition(force).Forget();
            return;
        }
        if (!run.endTime.IsNull)
            _completeTimer = Timer.SetTimeout(() => UpdateProgress(force: false), run.endTime);
        if (TryGetEvent(out var promo))
            (Active ??= new(data, promo)).UpdateProgress(run);
        else
            StopActive();
    }

    /// <returns>False when it belongs to an event that doesn't run any more.</returns>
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

    async Task CloseExpedition(bool force)
    {
        if (_closed)
            return;
        _closed = true;
        if (data.accessibility == ObjectAccessibility.AutoStart)
            await new Expeditions.CompleteExpedition { id = data };
        else if (!force && Initialization.Initialized)
            await LeaveScreens();
    }

    /// <summary>The event shows its end as soon as only the counters are open.</summary>
    static async Task LeaveScreens()
    {
        if (WorldController.Instance is not { } world || world.IsAtHome && !ScreenController.Instance.IsScreen<ExpeditionEventMainScreen>())
            return;
        if (ScreenController.Instance.IsScreen<MainScreen>())
            AutoScreenSystem.TryShowScreens().Forget();
        else
            await ScreenController.Instance.CloseAllScreens();
    }

    void StopActive()
    {
        Active?.Dispose();
        Active = null;
    }
}
