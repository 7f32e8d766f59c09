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
            new PromoImageRenderer().At(20, 20, Width - 40, 520),
            new PromoResizeRenderer(.6f) { Children = [new PromoCurrencyOfferRenderer { Rect = { Anchor = Anchor.Fill, Margins = 0 } }] }
                .Around(Width / 2, 268, 600, 460),
            new PromoTicketRenderer().Around(Width - 130, 60),
            new PromoBuyButtonRenderer().Around(Width / 2, 618, 480, 112));
        Content.Add(card);
    }
}
