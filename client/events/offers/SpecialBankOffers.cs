using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Services;

namespace Corvane.Events;

/// <summary>An offer that is hidden while the player has no use for it, which depends on the player's inventory.</summary>
public abstract class HidingOfferPromoBehaviour(BankOfferPromoData data) : BankOfferPromoBehaviour(data)
{
    /// <summary>Raises <see cref="PromoBehaviour.Changed"/> when the offer is hidden or shown again.</summary>
    protected override Action? Subscribe()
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
}

/// <summary>An offer for a season, usually of its golden pass.</summary>
public sealed class SeasonPassOfferPromoBehaviour(SeasonPassBankOfferPromoData data) : HidingOfferPromoBehaviour(data)
{
    /// <summary>Opens the season's own offer instead, which shows what the golden pass contains.</summary>
    public override async Task BuyProduct(UIScreen<PurchaseResult?> bankScreen)
    {
        await ScreenController.Instance.PopScreen(bankScreen);
        await ScreenController.Screen<SeasonPassOfferScreen>().Show(bankScreen.screenType);
    }
}

/// <summary>An offer of the materials that enlarge the barn.</summary>
public sealed class BarnOfferPromoBehaviour(BankBarnOfferPromoData data) : HidingOfferPromoBehaviour(data)
{
    protected override Action? Subscribe() => base.Subscribe() + EventManager.Instance.AddHandler<GameSceneSeasonPass.Finished>(season =>
    {
        // Without the extra barn space of the season, the player may need the offer again.
        if (season.storagePerkReceived)
            ShowAgain();
    });

    /// <summary>Reports nothing, because the bank marks this offer as new only when the barn is full: see <see cref="ViewedOffers"/>.</summary>
    protected override void ReportNew() { }
}
