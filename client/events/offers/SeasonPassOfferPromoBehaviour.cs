using Corvane.Gui;
using Corvane.Gui.Events;
using Corvane.Services;

namespace Corvane.Events;

/// <summary>An offer for a season, usually of its golden pass.</summary>
public sealed class SeasonPassOfferPromoBehaviour(SeasonPassBankOfferPromoData data) : HidingOfferPromoBehaviour(data)
{
    /// <summary>Closes the bank and opens the season's own offer, which shows what the golden pass contains.</summary>
    public override async Task BuyProduct(UIScreen<PurchaseResult?> bankScreen)
    {
        await ScreenController.Instance.PopScreen(bankScreen);
        await ScreenController.Screen<SeasonPassOfferScreen>().Show(bankScreen.screenType);
    }
}
