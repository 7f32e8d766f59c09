using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Trade;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Events;

/// <summary>Opens offers automatically, one at a time. Only players who have paid before get such offers.</summary>
/// <remarks>
/// <see cref="AutoScreenSystem"/> calls <see cref="TryShowScreen"/> whenever no other screen is in the way. An offer that has just started opens then.
/// Older offers need an occasion: the game has started, the player is idle, or has just closed the diamond bank or a similar screen. They are also limited:
/// there is a pause after each offer, and a maximum number until the game is started again.
/// </remarks>
public sealed class PromoForceShowController : IDisposable
{
    /// <summary>The minimum time until the next attempt. Without it, the game would try again at once while a scenario is playing.</summary>
    static readonly Duration ShortestWait = Duration.Seconds(10);

    readonly Action _unsubscribe;
    readonly OfferRotation _showedPromo = new();
    Timer? _timeoutTimer;

    /// <summary>Whether there is an occasion that ends with the next attempt, even if no offer opens: the game has started, or the player is idle.</summary>
    bool _checkPromoTimeout;

    /// <summary>Whether there is an occasion that lasts until an offer has opened: the player has closed the diamond bank or a similar screen.</summary>
    bool _needToShow;

    /// <summary>The number of offers that have opened automatically since the game was started, and the time of the last one.</summary>
    int _shownCount;
    Timestamp _lastShowTime;

    public PromoForceShowController()
    {
        _unsubscribe = EventManager.Instance.AddHandler<Initialization.Complete>(_ => OnGameStarted());
        _unsubscribe += EventManager.Instance.AddHandler<IdleController.Changed>(_ => OnTimeout());
        _unsubscribe += EventManager.Instance.AddHandler<ScreenController.ScreenClose>(OnScreenClosed);
        _unsubscribe += () => _timeoutTimer?.Stop();
    }

    Timestamp NextShowTime => _lastShowTime + GlobalConfigs.Instance.ForceShowTimeout;

    public void Dispose() => _unsubscribe();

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
            // New offers have no limits, but count for those of the older ones.
            CountShow();
            return started.ShowScreen(autoshow: true);
        }
        bool hasOccasion = _checkPromoTimeout || _needToShow;
        _checkPromoTimeout = false;
        return hasOccasion ? TryShowPromoScreen(location) : null;
    }

    /// <summary>Opens the next older offer if the limits allow it. If it is only too early, sets a timer for the next attempt.</summary>
    Task<UIScreen?>? TryShowPromoScreen(PromoLocationType location)
    {
        // Each offer also has a limit of its own, which starts again after a certain period.
        foreach (var promo in PromoSystem.GetActivePromos(location))
            promo.TryResetForceShowLimit();
        PromoBehaviour[] offers = [.. PromoSystem.GetActivePromosForForceShow(location)];
        bool isAllowed = offers.Length > 0 && !TutorialSystem.active && _shownCount < GlobalConfigs.Instance.ForceShowLimit;
        if (!isAllowed)
            return null;
        bool canShowNow = NextShowTime.Passed && Scenario.Active.Count == 0;
        if (canShowNow)
            return ShowWindow(_showedPromo.ChooseNext(offers));
        Timer.SetTimeout(ref _timeoutTimer, OnTimeout, Timestamp.Max(NextShowTime, Timestamp.Now + ShortestWait));
        return null;
    }

    async Task<UIScreen?> ShowWindow(PromoBehaviour promo)
    {
        _needToShow = false;
        CountShow();
        await DropSystem.WaitComplete();
        return await promo.ShowScreen(autoshow: true);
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
            RequestOffer(offersOnly: false);
    }

    /// <summary>Called when the player becomes idle, and by the timer for the next attempt, which is skipped if the player is active then.</summary>
    void OnTimeout()
    {
        if (IdleController.Instance is { IsIdle: true })
            RequestOffer(offersOnly: true);
    }

    /// <summary>Allows one attempt to open an offer. It happens now or, if the player is busy, together with the next automatic screens.</summary>
    /// <param name="offersOnly">Whether nothing else may open. Otherwise, the results of an event whose time is up come first.</param>
    void RequestOffer(bool offersOnly)
    {
        if (ScreenController.Instance.Peek() is PromoScreen or IPreventPromoScreen || GameSceneTales.Get() is { HasActiveScenario: true })
            return;
        _checkPromoTimeout = true;
        PromoSystem.TryShowAny(offersOnly).Forget();
    }

    /// <summary>Remembers if the closed screen is an occasion. Instead, forgets earlier ones during a restart, and during the pause after an offer.</summary>
    void OnScreenClosed(ScreenController.ScreenClose closed)
    {
        bool isOccasion = closed.screen is BankScreen { BankType: BankType.Cash } or HydroplanScreen
            or NotEnoughResourcesPopup { NotEnoughScreenType: NotEnoughResourcesPopup.ScreenType.NotEnoughCash };
        bool canFollow = Initialization.Initialized && NextShowTime.Passed;
        if (!canFollow)
            _needToShow = false;
        else if (isOccasion)
            _needToShow = true;
    }
}
