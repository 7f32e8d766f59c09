using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Trade;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Events;

/// <summary>Decides when an offer opens automatically, and which one. Only players who have paid before get such offers.</summary>
/// <remarks>
/// An offer that has just started opens as soon as the player isn't busy. The others open in these steps:
/// <list type="number">
/// <item>There is a reason. Either the game has started or the player is idle (<see cref="_checkPromoTimeout"/>), or the player has just shown interest
/// (<see cref="_needToShow"/>).</item>
/// <item><see cref="AutoScreenSystem"/> calls <see cref="TryShowScreen"/> when no other screen is in the way. <see cref="RequestOffer"/> asks for that.</item>
/// <item><see cref="TryShowPromoScreen"/> opens an offer, unless too many have opened or the last one was a short time ago.</item>
/// </list>
/// </remarks>
public sealed class PromoForceShowController : IDisposable
{
    /// <summary>If an offer can't open yet, the minimum time before the next attempt.</summary>
    static readonly Duration Patience = Duration.Seconds(10);

    /// <summary>The offers that have already opened in the current round. When it contains as many as can open now, a new round begins.</summary>
    readonly HashSet<PromoData> _showedPromo = new(GameItemComparer.Default);

    readonly Action _undo;
    Timestamp _lastShowTime;
    Timer? _timeoutTimer;

    /// <summary>Whether an offer may open because the game has just started or the player is idle. Allows one attempt.</summary>
    bool _checkPromoTimeout;

    /// <summary>Whether an offer may open because the player has closed one of the screens in <see cref="OnScreenClosed"/>. Lasts until one opens.</summary>
    bool _needToShow;

    /// <summary>The number of offers that have opened automatically since the game was started.</summary>
    int _shownCount;

    public PromoForceShowController()
    {
        _undo = EventManager.Instance.AddHandler<Initialization.Complete>(_ => OnGameStarted());
        _undo += EventManager.Instance.AddHandler<IdleController.Changed>(_ => OnTimeout());
        _undo += EventManager.Instance.AddHandler<ScreenController.ScreenClose>(OnScreenClosed);
    }

    Timestamp NextShowTime => _lastShowTime + GlobalConfigs.Instance.ForceShowTimeout;

    public void Dispose()
    {
        _undo();
        _timeoutTimer?.Stop();
    }

    /// <summary>Returns a text for the developer panels that says when the next offer may open.</summary>
    public string Describe() =>
        $"Force Show Promo Timeout: {_lastShowTime.TimePassed}\nForce Promo Showed: {_shownCount}/{GlobalConfigs.Instance.ForceShowLimit}\n"
        + $"Need to force show: {_needToShow}";

    /// <summary>Opens an offer that has just started, or otherwise the next running offer, if one may open now.</summary>
    /// <returns>Null if no offer may open. Otherwise a task that returns the offer's screen, or null if the offer had nothing to show.</returns>
    public Task<UIScreen?>? TryShowScreen(PromoLocationType location)
    {
        if (Payments.InstanceReadonly.ltv <= 0)
            return null;
        if (PromoSystem.GetActivePromos(location).FirstOrDefault(promo => promo.NeedToShow) is { } started)
        {
            // Neither the limit nor the pause between two offers applies to new offers, but later ones must keep them.
            CountShow();
            return started.ShowScreen(autoshow: true);
        }
        return _checkPromoTimeout || _needToShow ? TryShowPromoScreen(location) : null;
    }

    /// <summary>Opens the next offer, unless the limit is reached or a tutorial is running. If it is only too early, tries again later.</summary>
    Task<UIScreen?>? TryShowPromoScreen(PromoLocationType location)
    {
        _checkPromoTimeout = false;
        foreach (var promo in PromoSystem.GetActivePromos(location))
            promo.TryResetForceShowLimit();
        PromoBehaviour[] promos = [.. PromoSystem.GetActivePromosForForceShow(location)];
        if (promos.Length == 0 || TutorialSystem.active || _shownCount >= GlobalConfigs.Instance.ForceShowLimit)
            return null;
        if (NextShowTime.Passed && Scenario.Active.Count == 0)
            return ShowWindow(promos);
        Timer.SetTimeout(ref _timeoutTimer, OnTimeout, Timestamp.Max(NextShowTime, Timestamp.Now + Patience));
        return null;
    }

    /// <summary>Shows the promotion that ends first among those that weren't shown in this round.</summary>
    async Task<UIScreen?> ShowWindow(PromoBehaviour[] promos)
    {
        if (_showedPromo.Count >= promos.Length)
            _showedPromo.Clear();
        // If several end at the same time, Reverse makes MinBy choose the last of them.
        var next = promos.Where(promo => !_showedPromo.Contains(promo.Data)).Reverse().MinBy(promo => promo.TimeRange?.end ?? Timestamp.Maximum)!;
        _needToShow = false;
        CountShow();
        _showedPromo.Add(next.Data);
        await DropSystem.WaitComplete();
        return await next.ShowScreen(autoshow: true);
    }

    void CountShow()
    {
        _shownCount++;
        _lastShowTime = Timestamp.Now;
    }

    /// <summary>Called when the game has started. Does nothing if the player is about to get a compensation for changes to the farm.</summary>
    void OnGameStarted()
    {
        if (PlayerMap.InstanceReadonly is not { HasMigrationReward: true })
            RequestOffer(isIdle: false);
    }

    /// <summary>Called when it isn't too early any more for the next offer, and when the player becomes idle.</summary>
    void OnTimeout()
    {
        if (IdleController.Instance is { IsIdle: true })
            RequestOffer(isIdle: true);
    }

    /// <summary>Allows one attempt to open an offer. It happens now or, if the player is busy, together with the next automatic screens.</summary>
    /// <param name="isIdle">Whether the player is idle. Then no other automatic screens open, only an offer.</param>
    void RequestOffer(bool isIdle)
    {
        if (ScreenController.Instance.Peek() is PromoScreen or IPreventPromoScreen || GameSceneTales.Get() is { HasActiveScenario: true })
            return;
        _checkPromoTimeout = true;
        PromoSystem.TryShowAny(isIdle).Forget();
    }

    /// <summary>Allows an offer to open after the player has closed the diamond bank, the message about missing diamonds, or the screen of the pier.</summary>
    void OnScreenClosed(ScreenController.ScreenClose closed)
    {
        // Screens that close because the game restarts don't count.
        if (!Initialization.Initialized || !NextShowTime.Passed)
            _needToShow = false;
        else if (closed.screen is BankScreen { BankType: BankType.Cash }
            or NotEnoughResourcesPopup { NotEnoughScreenType: NotEnoughResourcesPopup.ScreenType.NotEnoughCash }
            or HydroplanScreen)
            _needToShow = true;
    }
}
