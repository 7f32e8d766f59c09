using Corvane.Gui;
using Corvane.Gui.Spending;
using Corvane.Services;

namespace Corvane.Events;

/// <summary>An offer that is sold in the bank or on its own page.</summary>
public class BankOfferPromoBehaviour(BankOfferPromoData data) : PromoBehaviour(data), IPromoImageProvider, IPromoTicketProvider
{
    public new BankOfferPromoData Data => data;

    public AssetReferenceTexture PromoImage => data.image;
    public PromoTicketType TicketType => data.ticketType;
    public int TicketDiscount => data.ticketParam;

    public override bool NeedToShow => data.autoShow && base.NeedToShow;

    /// <summary>Whether the offer can start. An offer that belongs to an event can start several times while the event is running.</summary>
    protected override bool StartIsAvailable =>
        data is EventBankOfferPromoData { eventData: { } running } && Promotions.InstanceReadonly.progress[running] is ITimedPromoProgress timed
            ? !timed.EndTime.Passed
            : base.StartIsAvailable;

    /// <summary>Buys the offer when the player has clicked it in the bank. A season's offer closes the bank and opens its own screen instead.</summary>
    /// <param name="bankScreen">The screen that closes after a payment.</param>
    public virtual Task BuyProduct(UIScreen<PurchaseResult?> bankScreen) => IAPManager.Instance.BuyProductId(data.itemId, bankScreen, data.bankType);

    protected override void OnStart()
    {
        base.OnStart();
        ReportNew();
    }

    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow) =>
    /// <summary>Opens the offer's own screen or, if it has none, the bank that sells it.</summary>
        data.showPromoDialog ? await base.ShowScreenInternal(autoshow) : await ScreenController.Screen<BankScreen>().Show(data.bankType);

    /// <summary>Reports to analytics that the bank has an offer that the player hasn't seen yet.</summary>
    protected virtual void ReportNew()
    {
        if (data.bankType == BankType.None || ViewedOffers.IsViewed(data))
            return;
        var product = IAPManager.Instance.GetProduct(data);
        AnalyticsEvent.NewSpecialPackage(PromoType, data.productId, product?.Currency, product?.Price ?? 0, data.bankType).ClientTrack();
    }
}
