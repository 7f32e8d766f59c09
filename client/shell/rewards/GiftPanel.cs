namespace Corvane.Gui.Shell;

/// <summary>A panel on which a character hands over rewards. The character looks over its upper edge.</summary>
public sealed class GiftPanel : UIComponent
{
    const float Width = 1060, TextTop = 54, TextHeight = 64;

    /// <summary>The space above the content with and without texts, and below it, where the button begins, in UI units. The frame isn't included.</summary>
    const float AboveWithTexts = TextTop + TextHeight + 8, AboveWithoutTexts = 48, Below = 70;

    /// <summary>The positions of the screen's upper edge and of the panel's lower edge relative to the centre of the screen, in UI units.</summary>
    const float ScreenTop = 540, Bottom = -420;

    /// <summary>The size of the character's portrait, and the height of its part that is hidden behind the panel, in UI units.</summary>
    const float PersonSize = 560, Hidden = 70;

    readonly Image _person;
    readonly UIComponent _content;
    readonly WoodPanel _panel = new(48);
    readonly Ribbon _header = new("", Tone.Berry, 60, 560);
    readonly Label _text = Lettering.Plain("", 30, Palette.Mocha).Centred();
    readonly RoundButton _close;

    /// <param name="person">The name of the character's portrait.</param>
    /// <param name="collect">Called when the player clicks the button.</param>
    public GiftPanel(string person, UIComponent content, Action collect)
    {
        _person = Icons.Image(person, PersonSize);
        _content = content;
        Button = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 44, Clicked = collect }.Localized(GlobalKeys.Collect);
        _panel.Content.Add(_text.Sized(height: TextHeight).In(Anchor.FillTop, new(60, TextTop, 60, 0)), content.In(Anchor.Bottom, new(0, 0, 0, Below)));
        _close = RoundButton.Close(() => Closing?.Invoke());
        _close.Object.Active = false;
        _panel.Add(_header.On(Anchor.Top, y: 4), Button.Sized(400, 108).On(Anchor.Bottom, y: 4), _close.On(Anchor.TopRight, 20, 16));
        Children = [Rays.Image(2100, .35f).On(Anchor.Center, y: 120), _person, _panel];
    }

    public BlockButton Button { get; }

    public string Person { set => _person.Sprite = App.Assets.Get<Sprite>(value); }

    /// <summary>Called when the player clicks the close button. If it is null, there is no close button, so that the player must collect the rewards.</summary>
    public Action? Closing
    {
        get;
        set
        {
            field = value;
            _close.Object.Active = value != null;
        }
    }

    /// <summary>Sets the texts, and adapts the panel to the size of its content. Call this again when that size changes.</summary>
    /// <param name="header">The title on the ribbon. Null hides both texts, and the panel is lower.</param>
    /// <param name="text">The sentence below the title. Null leaves its space empty.</param>
    public void Show(LString? header, LString? text)
    {
        bool hasTexts = header != null;
        _header.Object.Active = _text.Object.Active = hasTexts;
        _header.Localized(header);
        _text.Localized(text);
        var size = _content.Rect.Size * _content.Object.Scale.X;
        float height = _panel.Content.Rect.Margins.Height + (hasTexts ? AboveWithTexts : AboveWithoutTexts) + size.Y + Below;
        _panel.Rect.Size = new(MathF.Max(Width, size.X + 100), height);
        _panel.Rect.Position = new(0, Bottom + height / 2);
        PlacePerson(panelTop: Bottom + height);
    }

    /// <summary>Plays the opening animation.</summary>
    protected override void OnEnable()
    {
        _person.Animate(-300, 0, .4f, y => _person.Rect.Shift = new(0, y), Ease.OutBack).InRealTime();
        _panel.Animate(.85f, 1, .3f, size => _panel.Object.Scale = new(size), Ease.OutBack).InRealTime();
    }

    /// <summary>Puts the portrait above the panel, which hides its lower edge. Shrinks the portrait if the panel is high.</summary>
    void PlacePerson(float panelTop)
    {
        float bottom = panelTop - Hidden, size = MathF.Min(PersonSize, ScreenTop - bottom);
        _person.Rect.Size = new(size);
        _person.Rect.Position = new(0, bottom + size / 2);
    }
}
