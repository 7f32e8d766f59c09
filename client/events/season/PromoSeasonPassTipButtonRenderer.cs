using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>Explains an offer of the season, and buys it if the player likes it then. Other offers don't have it.</summary>
public sealed class PromoSeasonPassTipButtonRenderer : PromoBlockRenderer
{
    PromoView.Data? _promoData;

    public PromoSeasonPassTipButtonRenderer()
    {
        Button = new(Tone.Sky, "help") { Clicked = () => OnClick().Forget() };
        Children = [Button];
    }

    public RoundButton Button { get; }

    public override Task Setup(PromoView.Data data)
    {
        _promoData = data;
        Button.Object.Active = data.promo?.Data is SeasonPassBankOfferPromoData;
        return base.Setup(data);
    }

    async Task OnClick()
    {
        if (await ScreenController.Screen<SeasonPassOfferTipScreen>().Show(_promoData!).WaitForResult<SeasonPassOfferTipScreen, bool>())
            await Object.GetAbove<IPromoShop>()!.BuyPromo();
    }
}
