namespace Corvane.Gallery;

/// <summary>A large page in a list that can be swiped. Pages beside the current one are smaller and paler.</summary>
sealed class OfferPage : UIComponent, IDataView<ItemData>, ISwipeView
{
    const float Smaller = .8f;

    static readonly SampleText Offer = new("Offer of the day", "Предложение дня", "本日のおすすめ");

    /// <summary>Makes the page paler while it is beside the current one. If the page were transparent instead, the one behind it would be visible.</summary>
    readonly ShapeImage _veil = new() { Shape = new PlateShape(Palette.Paper, 36), TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    readonly Image _icon = Icons.Image("question", 250);
    readonly Label _name = Lettering.Outlined("", 42, Tone.Honey.Ink);

    public OfferPage()
    {
        _icon.Rect.Anchor = Anchor.Left;
        _icon.Rect.Position = new(36, 0);
        _name.Wraps = true;
        _name.MinFontSize = 28;
        _name.Align = new(0, .5f);
        _name.Rect.Anchor = Anchor.Fill;
        _name.Rect.Margins = new(310, 90, 24, 60);
        var title = Lettering.Plain(Offer.ToString(), 26, Tone.Honey.Ink);
        title.Rect.Anchor = Anchor.TopLeft;
        title.Rect.Position = new(310, -34);
        Rect.Size = new(640, 320);
        With = [new ShapeImage { Shape = new BlockShape(Tone.Honey, 36, 9) }];
        Children = [_icon, title, _name, _veil];
    }

    public void SetData(ItemData data)
    {
        _icon.Sprite = data.icon.GetSprite();
        _name.Text = data.caption.ToString();
    }

    public float UpdateSwipeProperties(float progress, int index, int count)
    {
        float away = MathF.Min(1, MathF.Abs(progress) / 2), scale = float.Lerp(1, Smaller, away);
        Object.Scale = new(scale);
        _veil.Color = Color.White.Fade(.5f * away);
        return SwipeList.BouncyPosition(progress, .25f, (1 - scale) * .2f);
    }
}
