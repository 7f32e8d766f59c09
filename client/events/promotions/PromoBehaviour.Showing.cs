using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Services;

namespace Corvane.Events;

// Opens the promotion's screen, remembers what the player has seen, and sells the promotion's product.
// PromoBehaviour.cs has the promotion's progress, and starts and ends the promotion.
//
// What the player hasn't seen yet is remembered in three places: _needToShow is about something new that this device must show once, Progress.NeedToShow is
// the server's wish to show the promotion, and _isViewReported is only for analytics.
public partial class PromoBehaviour
{
    /// <summary>Whether the promotion has just started or changed, and the player hasn't seen that yet. It then opens at the next opportunity.</summary>
    bool _needToShow;

    /// <summary>Whether analytics knows that the player has seen the promotion's page since the screen with the pages was opened.</summary>
    bool _isViewReported;

    /// <summary>The task that loads the assets of the promotion's page. Null before the first request.</summary>
    Task<AssetCollectionCache>? _assets;

    /// <summary>The product that the promotion sells. Null if it sells nothing or several products.</summary>
    public virtual IPurchasable? Purchase => data as IPurchasable;

    public AnalyticsPromoType PromoType => data.otherSettings.promoType;

    /// <summary>Whether the promotion should open automatically now.</summary>
    public virtual bool NeedToShow => !data.DryRun && Progress is { } progress && (_needToShow || progress.NeedToShow);

    /// <summary>Whether the promotion is running and has something to show. Promotions with <c>DryRun</c> are never shown.</summary>
    public bool IsVisible => !data.DryRun && IsActivePromo && Progress is { Hidden: false };

    /// <summary>Whether the main screen should show the event's icon. Not used for offers.</summary>
    public virtual bool ShowHUDButton => !data.DryRun && IsActiveTimeRange;

    /// <summary>Whether the promotion's screen last opened with something new: after the start, a <see cref="Refresh"/> or <see cref="ShowAgain"/>.</summary>
    protected bool IsFirstShow { get; private set; }

    /// <summary>Opens the promotion's screen.</summary>
    /// <param name="autoshow">True if the screen opens automatically, not because of a click.</param>
    /// <returns>The screen, or null if there is nothing to show.</returns>
    public virtual Task<UIScreen?> ShowScreen(bool autoshow = false)
    {
        if (data.DryRun)
            return Task.FromResult<UIScreen?>(null);
        // Tells the server that the player has seen the promotion, so that Progress.NeedToShow becomes false.
        if (Progress is { NeedToShow: true })
            new Promotions.ShowPromo { data = data }.Run();
        IsFirstShow = _needToShow;
        _needToShow = false;
        return ShowScreenInternal(autoshow);
    }

    /// <summary>Called before an offer may open automatically. Replaces outdated content, and allows the offer to open automatically again then.</summary>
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
        HideMark();
        _needToShow = false;
        if (_isViewReported)
            return;
        _isViewReported = true;
        // Analytics counts only views of something that can be bought.
        if (Purchase is not { } purchase)
            return;
        var product = IAPManager.Instance.GetProduct(purchase);
        AnalyticsEvent.ShowOffer(PromoType, autoshow, purchase.platformPurchaseId, product?.Currency, product?.Price ?? 0, _activateTrigger).ClientTrack();
    }

    /// <summary>Buys a product of the promotion from the store. Does nothing if the promotion has ended in the meantime, or sells no product.</summary>
    /// <param name="screen">The screen that closes when the purchase has succeeded or failed.</param>
    public async Task Buy(IPurchasable? product, UIScreen<PurchaseResult?> screen)
    {
        if (product is not GameItem item || !IsActivePromo)
            return;
        var custom = this as ICustomPromoResult;
        // Without a method of its own, a promotion shows the purchase on the common screen.
        await IAPManager.Instance.BuyProductId(new() { id = item.itemId, screen = screen, showRewards = custom == null ? null : custom.ShowRewards });
    }

    /// <summary>Loads all assets of the promotion's page. Later calls return the same task.</summary>
    public Task<AssetCollectionCache> PreloadPromoAssets() =>
        _assets is null or { IsFaulted: true } ? _assets = AssetCollectionCache.Load(data.EnumerateAllAssets()) : _assets;

    /// <summary>Allows the promotion to open automatically once more, because there is a new reason to show it.</summary>
    protected void ShowAgain() => _needToShow = true;

    /// <summary>Opens the screen for <see cref="ShowScreen"/>, which has already updated <see cref="IsFirstShow"/>. Subclasses open other screens.</summary>
    /// <returns>The screen, or null if the promotion has no page.</returns>
    protected virtual async Task<UIScreen?> ShowScreenInternal(bool autoshow) =>
        data.otherSettings.promoLayout.IsNull()
            ? null
            : await ScreenController.Screen<PromoScreen>().Show(new PromoView.Data { promo = this, autoshow = autoshow });
}
