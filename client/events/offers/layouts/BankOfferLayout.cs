using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>The page of a bank offer.</summary>
[Template("bankOfferLayout")]
public sealed class BankOfferLayout : PromoLayout
{
    static readonly Lkey Sold = "Yours already. More will come.";

    public BankOfferLayout()
    {
        var card = Card(Left, Width, 700);
        var buy = new PromoBuyButtonRenderer().Around(Width / 2, 618, 480, 112);
        var sold = Lettering.Plain("", 40).Localized(Sold).Centred().Around(Width / 2, 618, Width - 120, 112);
        card.Add(
            new PromoImageRenderer().At(20, 20, Width - 40, 520),
            new PromoItemsBankOfferRenderer().At(40, 40, Width - 80, 490),
            new PromoTicketRenderer().Around(Width - 130, 60),
            new PromoSeasonPassTipButtonRenderer().Around(Width / 2 + 320, 618, 72, 79),
            buy, sold, new PromoCooldownRenderer(buy, sold));
        Content.Add(card);
    }
}
