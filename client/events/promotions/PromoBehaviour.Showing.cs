using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Events;

// Shows the promotion: when the player asks for it, when it has started, and shortly before it ends.
public partial class PromoBehaviour
{
    /// <summary>How long before its end a promotion shows a tip that it ends soon.</summary>
    public static readonly Duration PROMO_TIP_TIME = Duration.Hours(1);

    /// <summary>Whether the promotion has just started or changed, and the player hasn't seen that yet. It then opens at the next opportunity.</summary>
    bool _hasNews;

    /// <summary>Whether an action of the player has triggered the running promotion again since the player last saw its page.</summary>
    bool _isTriggeredAgain;

    /// <summary>Whether the main screen has already shown the tip that the promotion ends soon.</summary>
    bool _isEndAnnouncedInHud;

    /// <summary>Whether the player has viewed the promotion's page while its dot had a mark. The dot then gets no mark when the promotion ends soon.</summary>
    bool _isMarkSeen;

    /// <summary>Whether analytics knows that the player has seen the promotion's page since the screen with the pages was opened.</summary>
    bool _isViewReported;

    Task<AssetCollectionCache>? _assets;

    /// <summary>The product that the promotion sells. Null if it sells nothing or several products.</summary>
    public virtual IPurchasable? Purchase => data as IPurchasable;

    public AnalyticsPromoType PromoType => data.otherSettings.promoType;

    /// <summary>Whether the promotion should open automatically now.</summary>
    public virtual bool NeedToShow => !data.DryRun && Progress is { } progress && (_hasNews || progress.NeedToShow);

    /// <summary>Whether the promotion is running and has something to show. Promotions with <c>DryRun</c> are never shown.</summary>
    public bool IsVisible => !data.DryRun && IsActivePromo && Progress is { Hidden: false };

    /// <summary>Whether the main screen should show the event's icon. Not used for offers.</summary>
    public virtual bool ShowHUDButton => !data.DryRun && IsActiveTimeRange;

    /// <summary>Whether the main screen should show the tip that the promotion ends soon. The tip appears only once.</summary>
    public virtual bool NeedShowPromoTipInHUD => !_isEndAnnouncedInHud && EndsSoon;

    /// <summary>Whether the promotion's dot below the offers gets a mark, because it ends soon or was triggered again. Viewing its page removes it.</summary>
    public virtual bool NeedShowPromoTipInPromoScreen => HasProgressData && (_isTriggeredAgain || !_isMarkSeen && EndsSoon);

    /// <summary>Whether the promotion's screen was last opened with something new: after the start, a <see cref="Refresh"/> or <see cref="ShowAgain"/>.</summary>
    protected bool IsFirstShow { get; private set; }

    bool EndsSoon => HasProgressData && TimeRange is { } time && time.timeLeft < PROMO_TIP_TIME;

    /// <summary>Opens the promotion's screen.</summary>
    /// <param name="autoshow">True if the screen opens automatically, not because of a click.</param>
    /// <returns>The screen, or null if there is nothing to show.</returns>
    public virtual Task<UIScreen?> ShowScreen(bool autoshow = false)
    {
        if (data.DryRun)
            return Task.FromResult<UIScreen?>(null);
        if (Progress is { NeedToShow: true })
            new Promotions.ShowPromo { data = data }.Run();
        IsFirstShow = _hasNews;
        _hasNews = false;
        return ShowScreenInternal(autoshow);
    }

    /// <summary>If the offer's content is outdated, replaces it and allows the offer to open automatically again.</summary>
    public void Refresh()
    {
        if (Progress is not { NeedRefresh: true })
            return;
        ShowAgain();
        new Promotions.RefreshPromo { data = data }.Run();
    }

    /// <summary>Makes <see cref="OnPromoWindowShow"/> report the promotion to analytics again. Called when a screen with the promotion's page opens.</summary>
    public void ClearViewed() => _isViewReported = false;

    /// <summary>Records that the player has seen the promotion's page, and reports the first view to analytics.</summary>
    public void OnPromoWindowShow(bool autoshow)
    {
        if (data.DryRun)
            return;
        if (NeedShowPromoTipInPromoScreen)
        {
            _isMarkSeen = true;
            _isTriggeredAgain = false;
        }
        _hasNews = false;
        if (_isViewReported)
            return;
        _isViewReported = true;
        if (Purchase is not { } purchase)
            return;
        var product = IAPManager.Instance.GetProduct(purchase);
        AnalyticsEvent.ShowOffer(PromoType, autoshow, purchase.platformPurchaseId, product?.Currency, product?.Price ?? 0, _activateTrigger).ClientTrack();
    }

    /// <summary>Buys a product of the promotion from the store. Does nothing if the promotion has ended in the meantime.</summary>
    /// <param name="product">The product to buy.</param>
    /// <param name="screen">The screen that closes when the purchase has succeeded or failed.</param>
    public async Task Buy(IPurchasable? product, UIScreen<PurchaseResult?> screen)
    {
        if (product is not GameItem item || !IsActivePromo)
            return;
        var custom = this as ICustomPromoResult;
        await IAPManager.Instance.BuyProductId(new() { id = item.itemId, screen = screen, showRewards = custom == null ? null : custom.ShowRewards });
    }

    /// <summary>Prevents the main screen from showing any further tip that the promotion ends soon.</summary>
    public void HidePromoTipInHud() => _isEndAnnouncedInHud = true;

    /// <summary>Loads all assets of the promotion's page. Later calls return the same task.</summary>
    public Task<AssetCollectionCache> PreloadPromoAssets() =>
        _assets is null or { IsFaulted: true } ? _assets = AssetCollectionCache.Load(data.EnumerateAllAssets()) : _assets;

    /// <summary>Allows the promotion to get another mark in the row of dots below the offers when it ends soon.</summary>
    protected void TipInWindowAgain() => _isMarkSeen = false;

    /// <summary>Allows the promotion to open automatically once more, because there is a new reason to show it.</summary>
    protected void ShowAgain() => _hasNews = true;

    /// <inheritdoc cref="ShowScreen"/>
    protected virtual async Task<UIScreen?> ShowScreenInternal(bool autoshow) =>
        data.otherSettings.promoLayout.IsNull()
            ? null
            : await ScreenController.Screen<PromoScreen>().Show(new PromoView.Data { promo = this, autoshow = autoshow });
}
