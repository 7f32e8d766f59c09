namespace Corvane.Gui.Town;

/// <summary>A card with a building that a district contains. Its help button slides a description over the picture.</summary>
public sealed class DistrictBuildingView : UIComponent, IDataView<CityBuildingSlotData>
{
    const float Height = 296, Lip = 7;

    readonly Image _picture = Icons.Image("question", 236);
    readonly Label _caption = Lettering.Plain("", 26).Centred(), _description = Lettering.Sentence("", 25).Aligned(.5f).Shrinking(20);
    readonly Panel _tip = new() { With = [new ShapeImage { Shape = new PlateShape(Palette.Butter, 22) }], Object = { Active = false } };
    readonly RoundButton _tipButton = new(Tone.Sky, "help", 25);
    Tween? _slide;

    /// <summary>Whether the description covers the picture, or is on its way there.</summary>
    bool _isTipShown;

    public DistrictBuildingView()
    {
        this.Sized(height: Height);
        // All cards in a row have the same width, whatever they contain.
        Rect.PreferredWidth = 0;
        Rect.Grow = 1;
        With = [new BlockShape(Palette.Card, 26, Lip).Drawn()];
        _tip.Add(_description.In(Anchor.Fill, new(18, 30, 18, 14)));
        _tipButton.Clicked = () => ShowTip(!_isTipShown);
        Children =
        [
            new PlateShape(Color.Hex(0xEFF5D4), 95).Drawn().Sized(190, 190).On(Anchor.Center, y: 34),
            _picture.On(Anchor.Center, y: 48),
            _caption.Sized(height: 64).In(Anchor.FillBottom, new(12, 0, 12, 18)),
            // The mask hides the description while it is below the card.
            new Panel { With = [new Mask()], Children = [_tip.In(Anchor.Fill)] }.In(Anchor.Fill, new(6, 6, 6, 6 + Lip)),
            _tipButton.On(Anchor.TopRight, 30, 32)
        ];
    }

    public void SetData(CityBuildingSlotData data)
    {
        // A skin group can provide the picture in place of the building's main model.
        var picture = data.skinGroups.FirstOrDefault(group => group.slotViewAsPicture)?.defaultView;
        _picture.Sprite = App.Assets.Get<Sprite>((picture is null || picture.IsNull() ? data.mainView : picture).guid);
        _caption.Localized(data.caption);
        _description.Localized(data.description.EmptyKey ? data.unlockDesc : data.description);
        _tipButton.Object.Active = _description.Text != "";
        _slide?.Kill();
        _tip.Object.Active = false;
        _isTipShown = false;
        _tipButton.Glyph = "help";
    }

    /// <summary>Slides the description up over the picture, or down again.</summary>
    void ShowTip(bool shown)
    {
        _isTipShown = shown;
        _tipButton.Glyph = shown ? "close" : "help";
        _tip.Object.Active = true;
        _slide?.Kill();
        var (from, to) = shown ? (-Height, 0f) : (0f, -Height);
        _slide = _tip.Animate(from, to, .22f, y => _tip.Rect.Shift = new(0, y), Ease.OutCubic).InRealTime().OnEnd(isComplete =>
        {
            if (isComplete && !shown)
                _tip.Object.Active = false;
        });
    }
}
