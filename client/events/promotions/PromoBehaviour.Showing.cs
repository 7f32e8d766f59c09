using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Events;

// How the player gets to see it: when they ask for it, when it has begun, and shortly before it ends.
public partial class PromoBehaviour
{
    /// <summary>From then on it says that it ends soon.</summary>
    public static readonly Duration PROMO_TIP_TIME = Duration.Hours(1);

    /// <summary>It has begun, or is as good as new: it may open at the next chance.</summary>
    bool _needToShow;

    /// <summary>The player could have begun it again, while it runs.</summary>
    bool _isCalledAgain;

    bool _isTippedInHud, _isTippedInWindow;

    /// <summary>The statistics know that the player has seen it, since its screen was opened.</summary>
    bool _isWindowShown;

    Task<AssetCollectionCache>? _assets;

    /// <summary>What is bought with it; null where there is nothing, or more than one thing.</summary>
    public virtual IPurchasable? Purchase => data as IPurchasable;

    public AnalyticsPromoType PromoType => data.otherSettings.promoType;

    /// <summary>It opens by itself now.</summary>
    public virtual bool NeedToShow => !data.DryRun && Progress is { } progress && (_needToShow || progress.NeedToShow);

    /// <summary>It runs and has something to show. What runs only to be counted is never seen.</summary>
    public bool IsVisible => !data.DryRun && IsActivePromo && Progress is { Hidden: false };

    /// <summary>It stands on the main screen.</summary>
    public virtual bool ShowHUDButton => !data.DryRun && IsActiveTimeRange;

    /// <summary>The main screen should say once that it ends soon.</summary>
    public virtual bool NeedShowPromoTipInHUD => !_isTippedInHud && EndsSoon;

    /// <summary>Its page is marked for those who look at another one.</summary>
    public virtual bool NeedShowPromoTipInPromoScreen => HasProgressData && (_isCalledAgain || !_isTippedInWindow && EndsSoon);

    /// <summary>It is shown for the first time since it has begun.</summary>
    protected bool IsFirstShow { get; private set; }

    bool EndsSoon => HasProgressData && TimeRange is { } time && time.timeLeft < PROMO_TIP_TIME;

    /// <param name="autoshow">Nobody has asked for it.</param>
    /// <returns>Null when it has nothing to show.</returns>
    public virtual Task<UIScreen?> ShowScreen(bool autoshow = false)
    {
        if (data.DryRun)
            return Task.FromResult<UIScreen?>(null);
        if (Progress is { NeedToShow: true })
            new Promotions.ShowPromo { data = data }.Run();
        (IsFirstShow, _needToShow) = (_needToShow, false);
        return ShowScreenInternal(autoshow);
    }

    /// <summary>Makes it anew if it has become old, so that it may be shown again.</summary>
    public void Refresh()
    {
        if (Progress is not { NeedRefresh: true })
            return;
        _needToShow = true;
        new Promotions.RefreshPromo { data = data }.Run();
    }

    /// <summary>Its screen has opened: who sees its page now sees it anew.</summary>
    public void ClearViewed() => _isWindowShown = false;

    /// <summary>The player has its page before them.</summary>
    public void OnPromoWindowShow(bool autoshow)
    {
        if (data.DryRun)
            return;
        if (NeedShowPromoTipInPromoScreen)
            (_isTippedInWindow, _isCalledAgain) = (true, false);
        _needToShow = false;
        if (_isWindowShown)
            return;
        _isWindowShown = true;
        if (Purchase is not { } purchase)
            return;
        var product = IAPManager.Instance.GetProduct(purchase);
        AnalyticsEvent.ShowOffer(PromoType, autoshow, purchase.platformPurchaseId, product?.Currency, product?.Price ?? 0, _activateTrigger).ClientTrack();
    }

    /// <summary>Asks the store for something that it sells. What has ended while the player thought about it isn't sold any more.</summary>
    /// <param name="product">What.</param>
    /// <param name="screen">Closes when it is decided.</param>
    public async Task Buy(IPurchasable? product, UIScreen<PurchaseResult?> screen)
    {
        if (product is not GameItem item || !IsActivePromo)
            return;
        var custom = this as ICustomPromoResult;
        await IAPManager.Instance.BuyProductId(new() { id = item.itemId, screen = screen, showRewards = custom == null ? null : custom.ShowRewards });
    }

    /// <summary>The main screen has said that it ends soon.</summary>
    public void HidePromoTipInHud() => _isTippedInHud = true;

    /// <summary>Loads all that its page is built of, once.</summary>
    public Task<AssetCollectionCache> PreloadPromoAssets() => _assets is null or { IsFaulted: true } ? _assets = AssetCollectionCache.Load(data.EnumerateAllAssets()) : _assets;

    /// <summary>Its page may be marked once more.</summary>
    protected void TipInWindowAgain() => _isTippedInWindow = false;

    /// <summary>There is a new reason for it: it may open once more.</summary>
    protected void ShowAgain() => _needToShow = true;

    /// <inheritdoc cref="ShowScreen"/>
    protected virtual async Task<UIScreen?> ShowScreenInternal(bool autoshow) =>
        data.otherSettings.promoLayout.IsNull() ? null : await ScreenController.Screen<PromoScreen>().Show(new PromoView.Data { promo = this, autoshow = autoshow });
}
