using Corvane.Kit;

namespace Corvane.Gui.Town;

/// <summary>A card with a building that a district contains. Its help button slides a description over the picture.</summary>
public sealed class DistrictBuildingView : UIComponent, IDataView<CityBuildingSlotData>
{
    const float Height = 296, Lip = 7;

    readonly Image _picture = Icons.Image("question", 236);
    readonly Label _caption = Lettering.Plain("", 26).Centred(), _description = Lettering.Sentence("", 25);
    readonly Panel _tip = new()
    {
        With = [new ShapeImage { Shape = new PlateShape(Palette.Butter, 22) }],
        Rect = { Anchor = Anchor.Fill, Margins = 0 },
        Object = { Active = false }
    };
    readonly RoundButton _tipButton = new(Tone.Sky, "help", 25);
    Tween? _slide;
    bool _isTipShown;

    public DistrictBuildingView(float width)
    {
        Rect.Size = new(width, Height);
        With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 26, Lip), TakesPointers = false }];
        _description.Align = new(.5f);
        _description.MinFontSize = 20;
        _description.Rect.Anchor = Anchor.Fill;
        _description.Rect.Margins = new(18, 30, 18, 14);
        _tip.Add(_description);
        _caption.Rect.Anchor = Anchor.Bottom;
        _caption.Rect.Position = new(0, 18);
        _caption.Rect.Size = new(width - 24, 64);
        _picture.Rect.Position = new(0, 48);
        _tipButton.Clicked = () => ShowTip(!_isTipShown);
        _tipButton.Rect.Anchor = Anchor.TopRight with { Pivot = new(.5f) };
        _tipButton.Rect.Position = new(-30, -32);
        Children =
        [
            new ShapeImage { Shape = new PlateShape(Color.Hex(0xEFF5D4), 95), TakesPointers = false, Rect = { Size = new(190), Position = new(0, 34) } },
            _picture,
            _caption,
            new Panel { With = [new Mask()], Rect = { Anchor = Anchor.Fill, Margins = new(6, 6, 6, 6 + Lip) }, Children = [_tip] },
            _tipButton,
        ];
    }

    public void SetData(CityBuildingSlotData data)
    {
        var look = data.skinGroups.FirstOrDefault(group => group.slotViewAsPicture)?.defaultView;
        _picture.Sprite = App.Assets.Get<Sprite>((look.IsNull() ? data.mainView : look!).guid);
        _caption.Localized(data.caption);
        var words = data.description.EmptyKey ? data.unlockDesc : data.description;
        _description.Localized(words);
        _tipButton.Object.Active = _description.Text != "";
        _slide?.Kill();
        _tip.Object.Active = _isTipShown = false;
    }

    void ShowTip(bool shown)
    {
        _isTipShown = shown;
        _tip.Object.Active = true;
        _slide?.Kill();
        _slide = _tip.Animate(shown ? -Height : 0, shown ? 0 : -Height, .22f, y => _tip.Rect.Shift = new(0, y), Ease.OutCubic)
            .InRealTime()
            .OnEnd(ended => _tip.Object.Active = shown || !ended);
        _tipButton.Glyph = shown ? "close" : "help";
    }
}
