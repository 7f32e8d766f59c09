namespace Corvane.Gui.Events;

/// <summary>The skin that an offer sells for a building, and the currency that comes with it.</summary>
public sealed class PromoCitySlotSkinOfferRenderer : PromoBlockRenderer
{
    /// <summary>The centre of the building with the skin, and the horizontal centre of the texts beside it, relative to the centre of the block.</summary>
    const float SkinX = -250, SkinY = 40, TextX = 310;

    readonly EntityImage _skinView = new() { scaleHeight = true };
    readonly Label _awardDesc = Lettering.Plain("", 36).Centred();
    readonly ItemStackView _awardCurrencyView = new(90);
    readonly SimpleIconView _specialAwardIcon = new(110);

    public PromoCitySlotSkinOfferRenderer()
    {
        var rays = Icons.Image("fx-rays", 680);
        rays.Color = Color.Hex(0xFFD36B, .5f);
        Children =
        [
            rays.On(Anchor.Center, SkinX, SkinY),
            _skinView.Sized(620, 560).On(Anchor.Center, SkinX, SkinY),
            _awardDesc.Sized(440, 180).On(Anchor.Center, TextX, 190),
            new Pill(96, _awardCurrencyView, _specialAwardIcon) { Color = Palette.Butter }.On(Anchor.Center, TextX, 10)
        ];
    }

    protected override void Show(PromoView.Data data)
    {
        // Only offers of skins have a page with this block.
        if (data.promo?.Data is not CitySlotSkinPromoData { skin: { } skin } offer)
            return;
        _skinView.Set(skin.view, spriteScale: 1.6f);
        _awardDesc.Localized(offer.awardDescription);
        _awardCurrencyView.SetData(offer.AwardCurrency);
        _specialAwardIcon.SetData(offer.specialAwardIcon);
        _specialAwardIcon.Object.Active = !offer.specialAwardIcon.IsNull();
    }
}
