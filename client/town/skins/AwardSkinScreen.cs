using Corvane.Town;

namespace Corvane.Gui.Town;

/// <summary>Shows a skin that the player has received. An arrow points to it from a small picture of the same building without the skin.</summary>
public sealed class AwardSkinScreen : UIScreen, IScreenSetup<CitySlotSkinData>
{
    /// <summary>The position of the building with the skin and of its rays, in UI units from the centre of the screen. The name is below it.</summary>
    const float SkinX = 250, SkinY = -20;

    static readonly Lkey NewLook = "A new look!";

    readonly Image _bgImage = new() { TakesPointers = false };
    readonly EntityImage _skinView = new() { scaleHeight = true }, _entityView = new() { scaleHeight = true };
    readonly Label _name = Lettering.Outlined("", 50);

    public AwardSkinScreen()
    {
        var rays = Icons.Image("fx-rays", 1900);
        rays.Color = Color.Hex(0xFFF1C4, .6f);
        _name.Rect.Anchor = Anchor.Bottom;
        _name.Rect.Position = new(SkinX, 120);
        fade = BlurredWorld();
        Children =
        [
            fade, _bgImage.In(Anchor.Fill),
            rays.On(Anchor.Center, SkinX, SkinY),
            _entityView.Sized(360, 360).On(Anchor.Center, -470, -90),
            new Glyph("next", 110).On(Anchor.Center, -180, -80),
            _skinView.Sized(680, 680).On(Anchor.Center, SkinX, SkinY),
            new Ribbon("", Tone.Berry, 60, 600).Localized(NewLook).In(Anchor.Top, new(0, 52, 0, 0)),
            _name, Lettering.Outlined("", 40).Localized(GlobalKeys.TapToContinue).In(Anchor.Bottom, new(0, 0, 0, 30)),
            new Panel { With = [new TouchArea(), new Button { Clicked = Close }] }.In(Anchor.Fill)
        ];
    }

    public override ScreenControlMode screenControlMode => ScreenControlMode.Popup;

    /// <summary>Shows the pictures. Completes when the background has loaded, and only then does the screen open.</summary>
    public async Task Setup(CitySlotSkinData skin)
    {
        _name.Localized(skin.caption);
        _skinView.Set(skin.view, spriteScale: 1.7f);
        var slot = GameScenePlayerCity.Get()?.GetSlot(skin);
        _entityView.Object.Active = slot != null;
        if (slot != null)
            _entityView.Set(slot.GetUnskinnedView(slot.slotData.GetGroupForSkin(skin)), spriteScale: 1.1f);
        _bgImage.Sprite = skin.awardBg.guid == "" ? null : await App.Assets.LoadAsync<Sprite>(skin.awardBg.guid);
        // Without a picture, the background only tints the blurred town.
        _bgImage.Color = _bgImage.Sprite == null ? Color.Hex(0xC98A2E, .45f) : Color.White;
    }
}
