namespace Corvane.Gui.Story;

/// <summary>The left side of the tale's screen: the picture of a tale in a frame, its caption on the frame's lower edge, and a description.</summary>
sealed class TaleBook : UIComponent
{
    readonly Image _taleImage = new() { TakesPointers = false };
    readonly TitleBoard _captionText = new("", 44, 360) { LongestText = 370 };
    readonly Label _descriptionText = Lettering.Sentence("", 30);
    readonly NewestLoad _pictures = new();

    public TaleBook()
    {
        var picture = new Panel { With = [new PlateShape(Palette.White, 22).Drawn(), new Mask()], Children = [_taleImage.Sized(460, 402.5f)] };
        var frame = new BlockShape(Palette.Card, 30, 8).Drawn();
        frame.Add(picture.In(Anchor.Fill, new(10, 10, 10, 18)), _captionText.On(Anchor.Bottom, y: 6));
        With = [new Column { Gap = 58, Align = new(.5f, 1) }];
        Children = [frame.Sized(478, 430), _descriptionText.Sized(438, 250)];
    }

    public Task Show(Lkey caption, Lkey description, AssetReferenceSprite picture)
    {
        _captionText.Localized(caption);
        _descriptionText.Localized(description);
        return _pictures.Show(this, App.Assets.LoadAsync<Sprite>(picture.guid), _taleImage.Show);
    }
}
