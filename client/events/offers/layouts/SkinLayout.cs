using Corvane.Kit;

namespace Corvane.Gui.Events;

/// <summary>The page of an offer that sells a skin for a building.</summary>
[Template("skinLayout")]
public sealed class SkinLayout : PromoLayout
{
    public SkinLayout()
    {
        var card = Card(Left, Width, 700);
        card.Add(
            new PromoImageRenderer().At(20, 20, Width - 40, 520),
            new PromoCitySlotSkinOfferRenderer().Around(Width / 2, 340, Width, 640),
            new PromoTicketRenderer().Around(Width - 130, 60),
            new PromoBuyButtonRenderer().Around(Width / 2 + 310, 608, 420, 112),
            new PromoTipButtonRenderer(
                promo => promo is CitySlotSkinPromoData { skin.hasReward: true },
                new PromoSkinRewardInfoRenderer()).Around(Width - 70, 330));
        Content.Add(card);
    }
}
