namespace Corvane.Gui.Events;

/// <summary>The page of an offer that sells coins or diamonds at a discount.</summary>
[Template("currencyLayout")]
public sealed class CurrencyLayout : PromoLayout
{
    public CurrencyLayout() => AddCard(
        new PromoImageRenderer().Sized(height: 520).In(Anchor.FillTop, 20),
        // The currency is smaller on neighbouring pages, and grows when the player turns to this one.
        new PromoResizeRenderer(.6f) { Children = [new PromoCurrencyOfferRenderer().In(Anchor.Fill)] }.Sized(600, 460).On(Anchor.Top, y: 268),
        new PromoBuyButtonRenderer().Sized(480, 112).On(Anchor.Bottom, y: ButtonY));
}
