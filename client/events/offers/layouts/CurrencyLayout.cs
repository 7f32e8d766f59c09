using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>The page of an offer that sells coins or diamonds at a discount.</summary>
[Template("currencyLayout")]
public sealed class CurrencyLayout : PromoLayout
{
    public CurrencyLayout()
    {
        var card = Card(Left, Width, 700);
        card.Add(
            new PromoImageRenderer().Sized(height: 520).In(Anchor.FillTop, 20),
            new PromoResizeRenderer(.6f) { Children = [new PromoCurrencyOfferRenderer { Rect = { Anchor = Anchor.Fill, Margins = 0 } }] }
                .Sized(600, 460).On(Anchor.Top, y: 268),
            new PromoTicketRenderer().On(Anchor.TopRight, 130, 60),
            new PromoBuyButtonRenderer().Sized(480, 112).On(Anchor.Bottom, y: ButtonY));
        Content.Add(card);
    }
}
