using Corvane.Gui;
using Corvane.Services;

namespace Corvane.Events;

// Sells the promotion's product, and reports to analytics that the player has seen it.
public partial class PromoBehaviour
{
    /// <summary>Whether a view of the page was already reported. Each opening of the screen counts once, even if the player turns back to the page.</summary>
    bool _isViewReported;

    /// <summary>The product that the promotion sells. Null if it sells nothing or several products.</summary>
    public virtual IPurchasable? Purchase => data as IPurchasable;

    public AnalyticsPromoType PromoType => data.otherSettings.promoType;

    /// <summary>Buys a product of the promotion from the store. Does nothing if the product is null, or if the promotion has ended in the meantime.</summary>
    /// <param name="screen">The screen that closes after a payment.</param>
    public async Task Buy(IPurchasable? product, UIScreen<PurchaseResult?> screen)
    {
        // Every product is a record of the game data.
        if (product is not GameItem record || !IsActivePromo)
            return;
        // Some promotions show the purchased items in their own way. Null shows them on the common screen.
        Func<IReadOnlyList<ItemStack>, Task>? showRewards = this is ICustomPromoResult custom ? custom.ShowRewards : null;
        await IAPManager.Instance.BuyProductId(new() { id = record.itemId, screen = screen, showRewards = showRewards });
    }

    /// <summary>Allows the next view of the page to be reported. Called when a screen with the page opens.</summary>
    public void ClearViewed() => _isViewReported = false;

    void ReportView(bool autoshow)
    {
        if (_isViewReported)
            return;
        _isViewReported = true;
        // Analytics counts only views of something that can be bought.
        if (Purchase is not { } purchase)
            return;
        var product = IAPManager.Instance.GetProduct(purchase);
        AnalyticsEvent.ShowOffer(PromoType, autoshow, purchase.platformPurchaseId, product?.Currency, product?.Price ?? 0, _activateTrigger).ClientTrack();
    }
}
