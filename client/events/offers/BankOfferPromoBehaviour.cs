using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Services;

namespace Corvane.Events;

/// <summary>An offer that is sold in the bank or on its own page.</summary>
public class BankOfferPromoBehaviour(BankOfferPromoData data) : PromoBehaviour(data), IPromoImageProvider, IPromoTicketProvider
{
    Action? _undo;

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
        if (data is not SeasonPassBankOfferPromoData)
        {
            await IAPManager.Instance.BuyProductId(data.itemId, bankScreen, data.bankType);
            return;
        }
        await ScreenController.Instance.PopScreen(bankScreen);
        await ScreenController.Screen<SeasonPassOfferScreen>().Show(bankScreen.screenType);
    }

    public override void Dispose()
    {
        Utils.Take(ref _undo)?.Invoke();
        base.Dispose();
    }

    protected override void OnStart()
    {
        base.OnStart();
        Utils.Take(ref _undo)?.Invoke();
        if (data is BankBarnOfferPromoData or SeasonPassBankOfferPromoData)
            FollowNeed();
        if (data is BankBarnOfferPromoData)
            FollowSeason();
        else if (data.bankType != BankType.None && !ViewedOffers.IsViewed(data))
            TrackNew();
    }

    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow) =>
        data.showPromoDialog ? await base.ShowScreenInternal(autoshow) : await ScreenController.Screen<BankScreen>().Show(data.bankType);

    /// <summary>Raises <see cref="PromoBehaviour.Changed"/> when the offer becomes hidden or visible. It is hidden while its contents aren't needed.</summary>
    void FollowNeed()
    {
        bool isHidden = Progress!.Hidden;
        _undo += Inventory.Follow(() =>
        {
            if (Progress is not { } progress || progress.Hidden == isHidden)
                return;
            isHidden = progress.Hidden;
            EventManager.Instance.Dispatch(new Changed());
        });
    }

    /// <summary>Allows the offer for a larger barn to open automatically again when the player loses the extra barn space of a season.</summary>
    void FollowSeason() => _undo += EventManager.Instance.AddHandler<GameSceneSeasonPass.Finished>(season =>
    {
        if (season.storagePerkReceived)
            ShowAgain();
    });

    void TrackNew()
    {
        var product = IAPManager.Instance.GetProduct(data);
        AnalyticsEvent.NewSpecialPackage(PromoType, data.productId, product?.Currency, product?.Price ?? 0, data.bankType).ClientTrack();
    }
}

/// <summary>A package of materials that changes daily. The player can buy one package a day.</summary>
public sealed class DailyOfferMaterialsPromoBehaviour(DailyOfferMaterialsPromoData data) : BankOfferPromoBehaviour(data)
{
    /// <summary>Whether the offer is active. True even after its end, because the old package stays on sale until a new one replaces it.</summary>
    public override bool IsActivePromo => HasProgressData;

    /// <summary>Opens the offer. After that, the main screen no longer tells the player that the offer ends soon.</summary>
    public override Task<UIScreen?> ShowScreen(bool autoshow = false)
    {
        HidePromoTipInHud();
        TipInWindowAgain();
        return base.ShowScreen(autoshow);
    }

    protected override void OnCompleteTimer() => EventManager.Instance.Dispatch(new Changed());
}
