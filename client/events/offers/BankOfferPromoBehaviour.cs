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

    /// <summary>Whether the offer can start if its requirements are met. If it belongs to a running event, it can start until the event ends.</summary>
    protected override bool StartIsAvailable => EventProgress is { } running ? !running.EndTime.Passed : base.StartIsAvailable;

    /// <summary>The progress of the event to which the offer belongs. Null if the offer belongs to no event, or the event has no progress.</summary>
    ITimedPromoProgress? EventProgress =>
        data is EventBankOfferPromoData { eventData: { } owner } ? Promotions.InstanceReadonly.progress[owner] as ITimedPromoProgress : null;

    /// <summary>Buys the offer when the player has clicked it in the bank.</summary>
    /// <param name="bankScreen">The screen that closes after a payment.</param>
    public virtual Task BuyProduct(UIScreen<PurchaseResult?> bankScreen) => IAPManager.Instance.BuyProductId(data.itemId, bankScreen, data.bankType);

    protected override void OnStart()
    {
        base.OnStart();
        ReportNew();
    }

    /// <summary>Opens the offer's own screen or, if it has none, the bank that sells it.</summary>
    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow) =>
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
