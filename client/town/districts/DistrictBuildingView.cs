namespace Corvane.Gui.Town;

/// <summary>A card with a building that a district contains. Its help button slides a description over the picture.</summary>
public sealed class DistrictBuildingView : UIComponent, IDataView<CityBuildingSlotData>
{
    const float Height = 296, Lip = 7;

    readonly Image _picture = Icons.Image("question", 236);
    readonly Label _caption = Lettering.Plain("", 26).Centred(), _description = Lettering.Sentence("", 25).Aligned(.5f).Shrinking(20);
    readonly SlidingPlate _tip;
    readonly RoundButton _tipButton = new(Tone.Sky, "help", 25);

    public DistrictBuildingView()
    {
        this.Sized(height: Height);
        // All cards in a row have the same width, whatever they contain.
        Rect.PreferredWidth = 0;
        Rect.Grow = 1;
        With = [new BlockShape(Palette.Card, 26, Lip).Drawn()];
        _tip = new(Palette.Butter, radius: 22, distance: Height, _description.In(Anchor.Fill, new(18, 30, 18, 14)));
        _tipButton.Clicked = () => ShowTip(!_tip.IsUp);
        Children =
        [
            new PlateShape(Color.Hex(0xEFF5D4), 95).Drawn().Sized(190, 190).On(Anchor.Center, y: 34),
            _picture.On(Anchor.Center, y: 48),
            _caption.Sized(height: 64).In(Anchor.FillBottom, new(12, 0, 12, 18)),
            _tip.In(Anchor.Fill, new(6, 6, 6, 6 + Lip)),
            _tipButton.On(Anchor.TopRight, 30, 32)
        ];
    }

    /// <summary>Shows a building, without its description. The card may have shown another building before.</summary>
    public void SetData(CityBuildingSlotData data)
    {
        // A skin group can provide the picture in place of the building's main model.
        var picture = data.skinGroups.FirstOrDefault(group => group.slotViewAsPicture)?.defaultView;
        _picture.Sprite = App.Assets.Get<Sprite>(picture is { guid.Length: > 0 } ? picture.guid : data.mainView.guid);
        _caption.Localized(data.caption);
        _description.Localized(data.description.EmptyKey ? data.unlockDesc : data.description);
        _tipButton.Object.Active = _description.Text != "";
        _tipButton.Glyph = "help";
        _tip.Hide();
    }

    void ShowTip(bool isShown)
    {
        _tip.Slide(isShown);
        _tipButton.Glyph = isShown ? "close" : "help";
    }
}
