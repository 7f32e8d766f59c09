/*
 * Arranges the offer's picture, ticket and buttons on one card; the help button hides itself when
 * the offer has neither golden pass nor points.
 */
using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>An offer of the season that has a page of its own.</summary>
[Template("seasonLayout")]
public sealed class SeasonLayout : PromoLayout
{
    public SeasonLayout()
    {
        // The picture ends at 20 + 520 = 540, and the buy button spans 552 to 664, so changing
        // either height affects the other and the card's 700.
        var card = Card(Left, Width, 700);
        card.Add(
            new PromoImageRenderer().At(20, 20, Width - 40, 520),
            Icons.Image("seasonTicket", 380).Around(Width / 2, 280),
            new PromoTicketRenderer().Around(Width - 130, 60),
            new PromoSeasonPassTipButtonRenderer().Around(Width / 2 + 30, 608, 72, 79),
            new PromoBuyButtonRenderer().Around(Width / 2 + 310, 608, 420, 112));
        Content.Add(card);
    }
}
