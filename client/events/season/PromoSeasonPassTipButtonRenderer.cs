namespace Corvane.Gui.Events;

/// <summary>A button that explains what an offer unlocks in the season. The explanation can also buy the offer.</summary>
/// <remarks>Hidden if the offer contains neither a golden pass nor season points.</remarks>
public sealed class PromoSeasonPassTipButtonRenderer : PromoBlockRenderer
{
    PromoView.Data? _promoData;

    public PromoSeasonPassTipButtonRenderer()
    {
        Button = new(Tone.Sky, "help") { Clicked = () => OnClick().Forget() };
        Children = [Button];
    }

    public RoundButton Button { get; }

    protected override void Show(PromoView.Data data)
    {
        _promoData = data;
        Button.Object.Active = data.promo?.Data is SeasonPassBankOfferPromoData { seasonPassData: { } season } offer
            && offer.EnumerateAwards().Any(stack => stack.itemId == season.goldenPassItem.itemId || stack.itemId == season.pointsItem.itemId);
    }

    async Task OnClick()
    {
        bool wantsToBuy = await ScreenController.Screen<SeasonPassOfferTipScreen>().Show(_promoData!).WaitForResult<SeasonPassOfferTipScreen, bool>();
        if (wantsToBuy)
            await Object.GetAbove<IPromoShop>()!.BuyPromo();
    }
}
