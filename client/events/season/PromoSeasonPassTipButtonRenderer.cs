namespace Corvane.Gui.Events;

/// <summary>A button that explains what an offer unlocks in the season. The explanation can also buy the offer.</summary>
/// <remarks>Hidden if the offer contains neither a golden pass nor season points.</remarks>
public sealed class PromoSeasonPassTipButtonRenderer : PromoBlockRenderer
{
    public PromoSeasonPassTipButtonRenderer() => Children = [Button];

    public RoundButton Button { get; } = new(Tone.Sky, "help");

    protected override void Show(PromoView.Data data)
    {
        Button.Clicked = () => OnClick(data).Forget();
        Button.Object.Active = data.promo?.Data is SeasonPassBankOfferPromoData { seasonPassData: { } season } offer
            && offer.EnumerateAwards().Any(stack => stack.itemId == season.goldenPassItem.itemId || stack.itemId == season.pointsItem.itemId);
    }

    async Task OnClick(PromoView.Data data)
    {
        bool wantsToBuy = await ScreenController.Screen<SeasonPassOfferTipScreen>().Show(data).WaitForResult<SeasonPassOfferTipScreen, bool>();
        if (wantsToBuy)
            await Object.GetAbove<IPromoShop>()!.BuyPromo();
    }
}
