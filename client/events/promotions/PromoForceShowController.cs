using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Trade;
using Corvane.Modules;
using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Events;

/// <summary>A screen that takes all of the player's thoughts: no offer shall come right after it.</summary>
public interface IPreventPromoScreen;

/// <summary>Decides which offer may open by itself, and when. It never opens one on its own: <see cref="AutoScreenSystem"/> asks it, and it asks to be asked.</summary>
/// <remarks>Whoever has never paid isn't offered anything.</remarks>
public sealed class PromoForceShowController : IDisposable
{
    /// <summary>While a scene plays, nobody is asked more often than that.</summary>
    static readonly Duration Patience = Duration.Seconds(10);

    /// <summary>They don't come again before all others had their turn.</summary>
    readonly HashSet<PromoData> _showedPromo = new(GameItemComparer.Default);

    readonly Action _undo;
    Timestamp _lastShowTime;
    Timer? _timeoutTimer;

    /// <summary>The player has just come, or pauses.</summary>
    bool _checkPromoTimeout;

    /// <summary>The player has come back from where diamonds are missed.</summary>
    bool _needToShow;

    /// <summary>How many have opened since the game was started.</summary>
    int _current;

    public PromoForceShowController()
    {
        _undo = EventManager.Instance.AddHandler<Initialization.Complete>(_ => OnGameStarted());
        _undo += EventManager.Instance.AddHandler<IdleController.Changed>(_ => TryShow(isIdle: true));
        _undo += EventManager.Instance.AddHandler<ScreenController.ScreenClose>(OnScreenClosed);
    }

    static PromoLocationType Location => WorldController.Instance!.CurrentPromoLocation;

    /// <summary>The next one doesn't come before.</summary>
    Timestamp NextShowTime => _lastShowTime + GlobalConfigs.Instance.ForceShowTimeout;

    public void Dispose()
    {
        _undo();
        _timeoutTimer?.Stop();
    }

    /// <summary>For developers: when the next offer may come.</summary>
    public string Describe() => $"Force Show Promo Timeout: {_lastShowTime.TimePassed}\nForce Promo Showed: {_current}/{GlobalConfigs.Instance.ForceShowLimit}\nNeed to force show: {_needToShow}";

    /// <summary>What has just begun opens at once; everything else when its turn comes.</summary>
    /// <returns>Null when nothing may open.</returns>
    public Task<UIScreen?>? TryShowScreen()
    {
        if (Profile.current == null)
            return null;
        RefreshPromos();
        if (Payments.InstanceReadonly.ltv <= 0)
            return null;
        if (PromoSystem.GetActivePromos(Location).FirstOrDefault(promo => promo.NeedToShow) is not { } started)
            return _checkPromoTimeout || _needToShow ? TryShowPromoScreen() : null;
        CountShow();
        return started.ShowScreen(autoshow: true);
    }

    static void RefreshPromos()
    {
        PromoBehaviour[] old = [.. PromoSystem.GetActivePromos(Location).Where(promo => promo.Progress is { NeedRefresh: true })];
        foreach (var promo in old)
            promo.Refresh();
        if (old.Length > 0)
            EventManager.Instance.Dispatch(new PromoBehaviour.Changed());
    }

    Task<UIScreen?>? TryShowPromoScreen()
    {
        _checkPromoTimeout = false;
        foreach (var promo in PromoSystem.GetActivePromos(Location))
            promo.TryResetForceShowLimit();
        PromoBehaviour[] promos = [.. PromoSystem.GetActivePromosForForceShow(Location)];
        if (promos.Length == 0 || TutorialSystem.active || _current >= GlobalConfigs.Instance.ForceShowLimit)
            return null;
        if (NextShowTime.Passed && Scenario.Active.Count == 0)
            return ShowWindow(promos);
        Timer.SetTimeout(ref _timeoutTimer, OnTimeout, Timestamp.Max(NextShowTime, Timestamp.Now + Patience));
        return null;
    }

    /// <summary>Of those that had no turn yet, the one that ends first.</summary>
    async Task<UIScreen?> ShowWindow(PromoBehaviour[] promos)
    {
        if (_showedPromo.Count >= promos.Length)
            _showedPromo.Clear();
        var next = promos.Where(promo => !_showedPromo.Contains(promo.Data)).OrderByDescending(promo => promo.TimeRange?.end ?? Timestamp.Maximum).LastOrDefault();
        if (next == null)
            return null;
        _needToShow = false;
        CountShow();
        _showedPromo.Add(next.Data);
        await DropSystem.WaitComplete();
        return await next.ShowScreen(autoshow: true);
    }

    void CountShow()
    {
        _current++;
        _lastShowTime = Timestamp.Now;
    }

    /// <summary>Whoever has moved here is thanked first.</summary>
    void OnGameStarted()
    {
        if (PlayerMap.InstanceReadonly is not { HasMigrationReward: true })
            TryShow(isIdle: false);
    }

    void OnTimeout()
    {
        if (IdleController.Instance is { IsIdle: true })
            TryShow(isIdle: true);
    }

    void TryShow(bool isIdle)
    {
        if (ScreenController.Instance.Peek() is PromoScreen or IPreventPromoScreen || GameSceneTales.Get() is { HasActiveScenario: true })
            return;
        _checkPromoTimeout = true;
        PromoSystem.TryShowAny(isIdle).Forget();
    }

    /// <summary>Screens also close while the game ends, when nothing is offered any more.</summary>
    void OnScreenClosed(ScreenController.ScreenClose closed) => _needToShow = Initialization.Initialized && NextShowTime.Passed && (_needToShow || closed.screen is
        BankScreen { BankType: BankType.Cash } or NotEnoughResourcesPopup { NotEnoughScreenType: NotEnoughResourcesPopup.ScreenType.NotEnoughCash } or HydroplanScreen);
}
