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
/// An offer that has just started opens as soon as no other screen is in the way. Older offers take turns. Each needs an occasion: the game has started,
/// the player is idle, or the player has closed the diamond bank or a similar screen. Older offers pause for a while after any offer, and stop when
/// a certain number of offers has opened in this run of the game. The same older offer also opens only a few times in a certain period.
/// </remarks>
public sealed class PromoForceShowController : IDisposable
{
    /// <summary>The minimum time until the next attempt. Without it, the game would try again at once while a scenario is playing.</summary>
    static readonly Duration ShortestWait = Duration.Seconds(10);

    readonly Action[] _subscriptions;

    /// <summary>Chooses which of the older offers is next.</summary>
    readonly OfferRotation _showedPromo = new();

    /// <summary>Tries again when the pause after the last offer is over.</summary>
    Timer? _timeoutTimer;

    /// <summary>Whether the game has started or the player is idle. This occasion ends when older offers are next considered, even if none opens.</summary>
    bool _checkPromoTimeout;

    /// <summary>Whether the player has closed the diamond bank or a similar screen. This occasion lasts until an offer has opened.</summary>
    bool _needToShow;

    int _shownCount;
    Timestamp _lastShowTime;

    public PromoForceShowController() => _subscriptions =
    [
        EventManager.Instance.AddHandler<Initialization.Complete>(_ => OnGameStarted()),
        // Dispatched only when the player becomes idle.
        EventManager.Instance.AddHandler<IdleController.Changed>(_ => RequestOffer(offersOnly: true)),
        EventManager.Instance.AddHandler<ScreenController.ScreenClose>(OnScreenClosed)
    ];

    /// <summary>The end of the pause after the last offer. In the past if no offer has opened yet.</summary>
    Timestamp PauseEnd => _lastShowTime + GlobalConfigs.Instance.ForceShowTimeout;
    bool HasReachedLimit => _shownCount >= GlobalConfigs.Instance.ForceShowLimit;

    public void Dispose()
    {
        Array.ForEach(_subscriptions, unsubscribe => unsubscribe());
        _timeoutTimer?.Stop();
    }

    /// <summary>Returns a text for the developer panels. In it, "Timeout" is the time since the last offer.</summary>
    public string Describe() =>
        $"Force Show Promo Timeout: {_lastShowTime.TimePassed}\nForce Promo Showed: {_shownCount}/{GlobalConfigs.Instance.ForceShowLimit}\n"
        + $"Need to force show: {_needToShow}";

    /// <summary>Opens an offer if one may open now. <see cref="AutoScreenSystem"/> calls this when no other screen is in the way.</summary>
    /// <returns>Null if no offer may open. Otherwise a task that returns the offer's screen, or null if the offer had nothing to show.</returns>
    public Task<UIScreen?>? TryShowScreen(PromoLocationType location)
    {
        RefreshOutdated(location);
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

    /// <summary>Replaces the content of outdated offers, which may then open once more. Players who have never paid also get the new content.</summary>
    static void RefreshOutdated(PromoLocationType location)
    {
        PromoBehaviour[] outdated = [.. PromoSystem.GetActivePromos(location).Where(promo => promo.Progress is { NeedRefresh: true })];
        foreach (var promo in outdated)
            promo.Refresh();
        if (outdated.Length > 0)
            EventManager.Instance.Dispatch(new PromoBehaviour.Changed());
    }

    /// <summary>Opens the next older offer if the limits allow it. If it is only too early, sets a timer for another attempt.</summary>
    Task<UIScreen?>? TryShowPromoScreen(PromoLocationType location)
    {
        foreach (var promo in PromoSystem.GetActivePromos(location))
            promo.TryResetForceShowLimit();
        PromoBehaviour[] offers = [.. PromoSystem.GetActivePromosForForceShow(location)];
        if (offers.Length == 0 || TutorialSystem.active || HasReachedLimit)
            return null;
        if (PauseEnd.Passed && Scenario.Active.Count == 0)
            return ShowWindow(_showedPromo.ChooseNext(offers));
        Timer.SetTimeout(ref _timeoutTimer, OnTimeout, Timestamp.Max(PauseEnd, Timestamp.Now + ShortestWait));
        return null;
    }

    /// <summary>Opens the screen of an older offer when all rewards have reached their counters.</summary>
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

    void OnGameStarted()
    {
        // The player may be about to get a compensation for changes to the farm.
        if (PlayerMap.InstanceReadonly is not { HasMigrationReward: true })
            RequestOffer(offersOnly: false);
    }

    void OnTimeout()
    {
        // If the player is active, the offer waits until they are idle, which is an occasion again.
        if (IdleController.Instance is { IsIdle: true })
            RequestOffer(offersOnly: true);
    }

    /// <summary>Tries to open an offer now or, if the player is busy, later. Does nothing on some screens, or while a tale completes an action.</summary>
    /// <param name="offersOnly">True to open only an offer. False to show the results of an event first, if its time is up.</param>
    void RequestOffer(bool offersOnly)
    {
        if (ScreenController.Instance.Peek() is PromoScreen or IPreventPromoScreen || GameSceneTales.Get() is { HasActiveScenario: true })
            return;
        _checkPromoTimeout = true;
        PromoSystem.TryShowAny(offersOnly).Forget();
    }

    void OnScreenClosed(ScreenController.ScreenClose closed)
    {
        // During a restart or soon after an offer, this is no occasion. Earlier ones end, too, so that the player isn't bothered again when the pause is over.
        if (!Initialization.Initialized || !PauseEnd.Passed)
            _needToShow = false;
        else if (IsOccasion(closed.screen))
            _needToShow = true;
    }

    static bool IsOccasion(UIScreen closed) => closed is BankScreen { BankType: BankType.Cash } or HydroplanScreen
        or NotEnoughResourcesPopup { NotEnoughScreenType: NotEnoughResourcesPopup.ScreenType.NotEnoughCash };
}
