using Corvane.Gui.Spending;

namespace Corvane.Gui.Events;

/// <summary>The card of the offer that contains only the golden pass.</summary>
sealed class SeasonPassSimpleOfferCard : UIComponent
{
    const float Width = 500;

    readonly Image _simpleOfferTicket = Icons.Image("seasonTicket", 170);
    readonly BlockButton _buyButton;

    /// <param name="buyButton">The button that buys the pass. The card positions it and shows the price on it.</param>
    public SeasonPassSimpleOfferCard(Lkey words, BlockButton buyButton)
    {
        _buyButton = buyButton;
        Rect.Size = new(Width, SeasonPassOfferScreen.CardHeight);
        With = [new BlockShape(SeasonPassAwardGoldenView.Gold, 34, 8).Drawn()];
        Children =
        [
            _simpleOfferTicket.On(Anchor.Top, y: 82),
            Lettering.Plain("", 26).Localized(words).Centred(1.2f).Sized(Width - 56, 110).On(Anchor.Top, y: 212),
            buyButton.On(Anchor.Bottom, y: SeasonPassOfferScreen.ButtonY)
        ];
    }

    /// <summary>Shows the season's ticket and its price. The button is hidden if the season sells the pass only in a starter pack.</summary>
    public void SetData(SeasonPassData season)
    {
        // If the ticket's picture isn't loaded, the previous one stays.
        _simpleOfferTicket.Sprite = season.goldenPassItem.icon.GetSprite() ?? _simpleOfferTicket.Sprite;
        _buyButton.Object.Active = season.simpleOffer != null;
        BankPackage.SetPackageCost(_buyButton, season.simpleOffer?.productId ?? "");
    }
}
