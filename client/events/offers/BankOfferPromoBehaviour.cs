using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Services;

namespace Corvane.Events;

/// <summary>An offer that is sold in the bank or on its own page.</summary>
public class BankOfferPromoBehaviour(BankOfferPromoData data) : PromoBehaviour(data), IPromoImageProvider, IPromoTicketProvider
{
    /// <summary>Ends the subscriptions of the current run. Null if there are none.</summary>
    Action? _unsubscribe;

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

    /// <summary>Buys the offer. For a season's golden pass, opens the season's own offer instead, which shows what the pass contains.</summary>
    /// <param name="bankScreen">The screen that closes when the purchase has succeeded or failed.</param>
    public async Task BuyProduct(UIScreen<PurchaseResult?> bankScreen)
    {
        if (data is SeasonPassBankOfferPromoData)
        {
            await ScreenController.Instance.PopScreen(bankScreen);
            await ScreenController.Screen<SeasonPassOfferScreen>().Show(bankScreen.screenType);
        }
        else
            await IAPManager.Instance.BuyProductId(data.itemId, bankScreen, data.bankType);
    }

    public override void Dispose()
    {
        Utils.Take(ref _unsubscribe)?.Invoke();
        base.Dispose();
    }

    protected override void OnStart()
    {
        base.OnStart();
        Utils.Take(ref _unsubscribe)?.Invoke();
        bool isForBarn = data is BankBarnOfferPromoData;
        bool dependsOnInventory = isForBarn || data is SeasonPassBankOfferPromoData;
        if (dependsOnInventory)
            _unsubscribe += FollowInventory();
        // An offer for the barn isn't reported at its start, because the bank marks it as new only when the barn is full: see ViewedOffers.
        if (isForBarn)
            _unsubscribe += FollowSeason();
        else
            ReportNew();
    }

    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow) =>
        data.showPromoDialog ? await base.ShowScreenInternal(autoshow) : await ScreenController.Screen<BankScreen>().Show(data.bankType);

    /// <summary>Raises <see cref="PromoBehaviour.Changed"/> when the offer is hidden, because the player has no use for it any more, or shown again.</summary>
    Action FollowInventory()
    {
        bool isHidden = Progress!.Hidden;
        return Inventory.Follow(() =>
        {
            if (Progress is not { } progress || progress.Hidden == isHidden)
                return;
            isHidden = progress.Hidden;
            EventManager.Instance.Dispatch(new Changed());
        });
    }

    /// <summary>Allows the offer to open automatically once more when the player loses the extra barn space of a season.</summary>
    Action FollowSeason() => EventManager.Instance.AddHandler<GameSceneSeasonPass.Finished>(season =>
    {
        if (season.storagePerkReceived)
            ShowAgain();
    });

    /// <summary>Reports to analytics that the bank has an offer that the player hasn't seen yet.</summary>
    void ReportNew()
    {
        if (data.bankType == BankType.None || ViewedOffers.IsViewed(data))
            return;
        var product = IAPManager.Instance.GetProduct(data);
        AnalyticsEvent.NewSpecialPackage(PromoType, data.productId, product?.Currency, product?.Price ?? 0, data.bankType).ClientTrack();
    }
}
