namespace Corvane.Gui.Events;

/// <summary>The page of an offer that sells a skin for a building.</summary>
[Template("skinLayout")]
public sealed class SkinLayout : PromoLayout
{
    public SkinLayout() => AddCard(
        new PromoImageRenderer().Sized(height: 520).In(Anchor.FillTop, 20),
        new PromoCitySlotSkinOfferRenderer().Sized(Width, 640).On(Anchor.Top, y: 340),
        new PromoBuyButtonRenderer().Sized(420, 112).On(Anchor.Bottom, 310, 92),
        // Explains the rewards of skins that yield some.
        new PromoTipButtonRenderer(promo => promo is CitySlotSkinPromoData { skin.hasReward: true }, new PromoSkinRewardInfoRenderer())
            .On(Anchor.TopRight, 70, 330));
}
