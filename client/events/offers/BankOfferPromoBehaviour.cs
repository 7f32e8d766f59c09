using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Gui.Spending;
using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Events;

/// <summary>An offer that stands in the bank, unless it has a screen of its own.</summary>
public class BankOfferPromoBehaviour(BankOfferPromoData data) : PromoBehaviour(data), IPromoImageProvider, IPromoTicketProvider
{
    Action? _undo;

    public new BankOfferPromoData Data => data;

    public AssetReferenceTexture PromoImage => data.image;
    public PromoTicketType TicketType => data.ticketType;
    public int TicketDiscount => data.ticketParam;

    public override bool NeedToShow => data.autoShow && base.NeedToShow;

    /// <summary>With its event it may come again.</summary>
    protected override bool StartIsAvailable => data is EventBankOfferPromoData { eventData: { } running } && Promotions.InstanceReadonly.progress[running] is ITimedPromoProgress timed
        ? !timed.EndTime.Passed
        : base.StartIsAvailable;

    /// <summary>The golden side of a season is sold where the player sees what it brings.</summary>
    /// <param name="bankScreen">Closes when it is decided.</param>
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
        _undo?.Invoke();
        _undo = null;
        base.Dispose();
    }

    protected override void OnStart()
    {
        base.OnStart();
        _undo?.Invoke();
        _undo = null;
        if (data is BankBarnOfferPromoData or SeasonPassBankOfferPromoData)
            FollowNeed();
        if (data is BankBarnOfferPromoData)
            FollowSeason();
        else if (data.bankType != BankType.None && !ViewedOffers.IsViewed(data))
            TrackNew();
    }

    protected override async Task<UIScreen?> ShowScreenInternal(bool autoshow) =>
        data.showPromoDialog ? await base.ShowScreenInternal(autoshow) : await ScreenController.Screen<BankScreen>().Show(data.bankType);

    /// <summary>It hides while the barn is large enough, or the player has the ticket.</summary>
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

    /// <summary>With its season a larger barn goes.</summary>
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

/// <summary>A bundle that is made anew each day. Once it was bought, it hides until then.</summary>
public sealed class DailyOfferMaterialsPromoBehaviour(DailyOfferMaterialsPromoData data) : BankOfferPromoBehaviour(data)
{
    /// <summary>Yesterday's bundle is for sale until there is a new one.</summary>
    public override bool IsActivePromo => HasProgressData;

    /// <summary>Whoever knows it needn't be told of each day's bundle, but finds its page marked.</summary>
    public override Task<UIScreen?> ShowScreen(bool autoshow = false)
    {
        HidePromoTipInHud();
        TipInWindowAgain();
        return base.ShowScreen(autoshow);
    }

    protected override void OnCompleteTimer() => EventManager.Instance.Dispatch(new Changed());
}
