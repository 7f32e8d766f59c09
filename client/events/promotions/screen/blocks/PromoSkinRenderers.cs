namespace Corvane.Gui.Events;

/// <summary>The skin that an offer sells for a building, and the currency that comes with it.</summary>
public sealed class PromoCitySlotSkinOfferRenderer : PromoBlockRenderer
{
    /// <summary>The horizontal centres of the two columns: the building with the skin, and the texts about it.</summary>
    const float SkinX = -250, TextX = 310;

    readonly EntityImage _skinView = new() { scaleHeight = true, Rect = { Size = new(620, 560), Position = new(SkinX, 40) } };
    readonly Label _awardDesc = Lettering.Plain("", 36).Centred();
    readonly ItemStackView _awardCurrencyView = new(90);
    readonly SimpleIconView _specialAwardIcon = new(110);

    public PromoCitySlotSkinOfferRenderer()
    {
        var rays = Icons.Image("fx-rays", 680);
        rays.Color = Color.Hex(0xFFD36B, .5f);
        rays.Rect.Position = _skinView.Rect.Position;
        _awardDesc.Sized(440, 180).On(Anchor.Center, TextX, 190);
        var plus = new Pill(96, _awardCurrencyView, _specialAwardIcon) { Color = Palette.Butter, Rect = { Position = new(TextX, 10) } };
        Children = [rays, _skinView, _awardDesc, plus];
    }

    protected override void Show(PromoView.Data data)
    {
        // Only offers of skins have a layout with this block.
        if (data.promo!.Data is not CitySlotSkinPromoData { skin: { } skin } offer)
            return;
        _skinView.Set(skin.view, spriteScale: 1.6f);
        _awardDesc.Localized(offer.awardDescription);
        _awardCurrencyView.SetData(offer.AwardCurrency);
        _specialAwardIcon.SetData(offer.specialAwardIcon);
        _specialAwardIcon.Object.Active = !offer.specialAwardIcon.IsNull();
    }
}

/// <summary>Explains the reward that a skin yields repeatedly: one reward, the time between two rewards, and the sum of all rewards.</summary>
public sealed class PromoSkinRewardInfoRenderer : PromoBlockRenderer
{
    readonly ItemStackView _rewardBlock = new(64), _totalReward = new(64);
    readonly TimeLabel _period = new("", Palette.Cocoa, 32);

    public PromoSkinRewardInfoRenderer()
    {
        With = [new Row { Gap = 24, Align = new(.5f), FitsWidth = true, FitsHeight = true }];
        Children = [_rewardBlock, _period, new Glyph("next", 34) { Color = Palette.Mocha }, _totalReward];
    }

    protected override void Show(PromoView.Data data)
    {
        // For other skins, the button that opens this explanation is hidden.
        if (data.promo!.Data is not CitySlotSkinPromoData { skin: { hasReward: true, rewardInfo: var reward } })
            return;
        _rewardBlock.SetData(reward.item);
        _period.Localized(new LDuration(reward.nextItemDuration));
        _totalReward.SetData(reward.Total);
    }
}
