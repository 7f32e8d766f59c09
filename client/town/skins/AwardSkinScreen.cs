using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>Shows a skin that the player has received, beside the same building without the skin.</summary>
public sealed class AwardSkinScreen : UIScreen, IScreenSetup<CitySlotSkinData>
{
    static readonly Lkey NewLook = "A new look!";

    readonly Image _bgImage = new() { TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };
    readonly Image _rays = Icons.Image("fx-rays", 1900);
    readonly EntityImage _skinView = new() { scaleHeight = true, Rect = { Size = new(680), Position = new(250, -20) } };
    readonly EntityImage _entityView = new() { scaleHeight = true, Rect = { Size = new(360), Position = new(-470, -90) } };
    readonly Label _name = Lettering.Outlined("", 50), _hint = Lettering.Outlined("", 40);

    public AwardSkinScreen()
    {
        _rays.Color = Color.Hex(0xFFF1C4, .6f);
        _rays.Rect.Position = _skinView.Rect.Position;
        var arrow = new Glyph("next", 110) { Rect = { Position = new(-180, -80) } };
        _name.Rect.Anchor = Anchor.Bottom;
        _name.Rect.Position = new(250, 120);
        fade = BlurredWorld();
        Children =
        [
            fade, _bgImage, _rays, _entityView, arrow, _skinView,
            new Ribbon("", Tone.Berry, 60, 600) { Rect = { Anchor = Anchor.Top, Position = new(0, -52) } }.Localized(NewLook),
            _name, _hint.Localized(GlobalKeys.TapToContinue).In(Anchor.Bottom, new(0, 0, 0, 30)),
            new Panel { With = [new TouchArea(), new Button { Clicked = Close }], Rect = { Anchor = Anchor.Fill, Margins = 0 } }
        ];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    public async Task Setup(CitySlotSkinData skin)
    {
        _skinView.Set(skin.view, spriteScale: 1.7f);
        _name.Localized(skin.caption);
        var slot = GameScenePlayerCity.Get()?.GetSlot(skin);
        _entityView.Object.Active = slot != null;
        if (slot != null)
            _entityView.Set(slot.GetUnskinnedView(slot.slotData.GetGroupForSkin(skin)), spriteScale: 1.1f);
        _bgImage.Sprite = skin.awardBg.guid == "" ? null : await App.Assets.LoadAsync<Sprite>(skin.awardBg.guid);
        _bgImage.Color = _bgImage.Sprite == null ? Color.Hex(0xC98A2E, .45f) : Color.White;
    }
}
