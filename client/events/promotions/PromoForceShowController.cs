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
/// Any other offer also needs an occasion: the game has started or the player is idle (<see cref="_checkPromoTimeout"/>), or the player has just closed
/// a screen such as the diamond bank (<see cref="_needToShow"/>). The number of these offers is limited, and there is a pause between two of them.
/// </remarks>
public sealed class PromoForceShowController : IDisposable
{
    readonly Action _unsubscribe;
    Timer? _timeoutTimer;

    /// <summary>Whether the next attempt may open an offer, because the game has just started or the player is idle.</summary>
    bool _checkPromoTimeout;

    /// <summary>Whether an offer may open because the player has closed one of the screens in <see cref="LeadsToOffer"/>. Lasts until an offer opens.</summary>
    bool _needToShow;

    /// <summary>The offers that have already opened in the current round. When it contains as many as can open now, a new round begins.</summary>
    readonly HashSet<PromoData> _showedPromo = new(GameItemComparer.Default);

    /// <summary>The number of offers that have opened automatically since the game was started, and the time of the last one.</summary>
    int _shownCount;
    Timestamp _lastShowTime;

    public PromoForceShowController()
    {
        _unsubscribe = EventManager.Instance.AddHandler<Initialization.Complete>(_ => OnGameStarted());
        _unsubscribe += EventManager.Instance.AddHandler<IdleController.Changed>(_ => OnTimeout());
        _unsubscribe += EventManager.Instance.AddHandler<ScreenController.ScreenClose>(OnScreenClosed);
    }

    Timestamp NextShowTime => _lastShowTime + GlobalConfigs.Instance.ForceShowTimeout;

    public void Dispose()
    {
        _unsubscribe();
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

    /// <summary>Opens the next offer, unless the limit is reached or a tutorial is running. If it is too early, tries again later if the player is idle then.</summary>
    Task<UIScreen?>? TryShowPromoScreen(PromoLocationType location)
    {
        _checkPromoTimeout = false;
        // Each offer also has a limit of its own, for a certain period.
        foreach (var promo in PromoSystem.GetActivePromos(location))
            promo.TryResetForceShowLimit();
        PromoBehaviour[] promos = [.. PromoSystem.GetActivePromosForForceShow(location)];
        if (promos.Length == 0 || TutorialSystem.active || _shownCount >= GlobalConfigs.Instance.ForceShowLimit)
            return null;
        if (NextShowTime.Passed && Scenario.Active.Count == 0)
            return ShowWindow(ChooseNext(promos));
        // A scenario may be the only reason to wait. Then NextShowTime has already passed.
        Timer.SetTimeout(ref _timeoutTimer, OnTimeout, Timestamp.Max(NextShowTime, Timestamp.Now + Duration.Seconds(10)));
        return null;
    }

    /// <summary>Chooses the offer that ends first among those that haven't opened in this round.</summary>
    /// <param name="promos">The offers that can open now. There must be at least one.</param>
    PromoBehaviour ChooseNext(PromoBehaviour[] promos)
    {
        if (_showedPromo.Count >= promos.Length)
            _showedPromo.Clear();
        // If several end at the same time or never, the newest is the last of them. Reverse makes MinBy choose that one.
        var next = promos.Where(promo => !_showedPromo.Contains(promo.Data)).Reverse().MinBy(promo => promo.TimeRange?.end ?? Timestamp.Maximum)!;
        _showedPromo.Add(next.Data);
        return next;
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
            RequestOffer(isIdle: false);
    }

    /// <summary>Called when the player becomes idle, and at the time of the next attempt.</summary>
    void OnTimeout()
    {
        if (IdleController.Instance is { IsIdle: true })
            RequestOffer(isIdle: true);
    }

    /// <summary>Allows one attempt to open an offer. It happens now or, if the player is busy, together with the next automatic screens.</summary>
    /// <param name="isIdle">Whether the player is idle. Then an attempt that happens now opens only an offer, not the results of an event.</param>
    void RequestOffer(bool isIdle)
    {
        if (ScreenController.Instance.Peek() is PromoScreen or IPreventPromoScreen || GameSceneTales.Get() is { HasActiveScenario: true })
            return;
        _checkPromoTimeout = true;
        PromoSystem.TryShowAny(offersOnly: isIdle).Forget();
    }

    /// <summary>Allows an offer after certain screens, until one opens. Screens that close because the game restarts don't count.</summary>
    void OnScreenClosed(ScreenController.ScreenClose closed) =>
        _needToShow = Initialization.Initialized && NextShowTime.Passed && (_needToShow || LeadsToOffer(closed.screen));

    /// <summary>Returns whether an offer may follow a screen: the diamond bank, the message about missing diamonds, or the screen of the pier.</summary>
    static bool LeadsToOffer(UIScreen screen) => screen
        is BankScreen { BankType: BankType.Cash }
        or NotEnoughResourcesPopup { NotEnoughScreenType: NotEnoughResourcesPopup.ScreenType.NotEnoughCash }
        or HydroplanScreen;
}
