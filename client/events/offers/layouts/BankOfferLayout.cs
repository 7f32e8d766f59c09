/*
 * Builds the page once, in its constructor, from renderers placed on the inherited card.
 */
namespace Corvane.Gui.Events;

/// <summary>The page of a bank offer.</summary>
[Template("bankOfferLayout")]
public sealed class BankOfferLayout : PromoLayout
{
    static readonly Lkey Sold = "Yours already. More will come.";

    /// <summary>
    /// The items, 40 to 530 units below the card's top, overlap the picture's 20 to 540.
    /// </summary>
    public BankOfferLayout() => AddCard(
        new PromoImageRenderer().Sized(height: 520).In(Anchor.FillTop, 20),
        new PromoItemsBankOfferRenderer().Sized(height: 490).In(Anchor.FillTop, 40),
        new PromoSeasonPassTipButtonRenderer().Sized(72, 79).On(Anchor.Bottom, 320, ButtonY),
        CreateBuyButton(Sold));
}
