namespace Corvane.Gui.Shell;

/// <summary>A panel on which a character hands over rewards. The character looks over its upper edge.</summary>
public sealed class GiftPanel : UIComponent
{
    // The panel, in UI units. Its lower edge has a fixed position relative to the centre of the screen. Its width and height depend on the content.
    const float PanelBottom = -420, MinWidth = 1060, ContentMargin = 50;

    /// <summary>The size of the character's portrait, and how much of it is behind the panel, in UI units. For high panels, the portrait is smaller.</summary>
    const float PersonSize = 560, PersonOverlap = 70;

    // The heights in the panel, from top to bottom, in UI units.
    const float AboveText = 54, TextHeight = 64, BelowText = 8, AboveContentWithoutTexts = 48, BelowContent = 70;

    readonly Image _person;
    readonly UIComponent _content;
    readonly WoodPanel _panel = new(radius: 48);
    readonly Ribbon _header = new("", Tone.Berry, size: 60, minWidth: 560);
    readonly Label _text = Lettering.Plain("", 30, Palette.Mocha).Centred();
    readonly RoundButton _close = RoundButton.Close(() => { }); // The property Closing sets its action.

    /// <param name="collect">Called when the player clicks the button.</param>
    public GiftPanel(string person, UIComponent content, Action collect)
    {
        // The position of the portrait is that of its lower edge.
        _person = Icons.Image(person, PersonSize).In(Anchor.Center with { Pivot = new(.5f, 0) });
        _content = content;
        Button = new BlockButton(Tone.Leaf, radius: 30) { FontSize = 44, Clicked = collect }.Localized(GlobalKeys.Collect);
        Closing = null;
        _panel.Content.Add(
            _text.Sized(height: TextHeight).In(Anchor.FillTop, new(60, AboveText, 60, 0)),
            content.In(Anchor.Bottom, new(0, 0, 0, BelowContent)));
        _panel.Add(_header.On(Anchor.Top, y: 4), Button.Sized(400, 108).On(Anchor.Bottom, y: 4), _close.On(Anchor.TopRight, 20, 16));
        Children = [Rays.Image(2100, opacity: .35f).On(Anchor.Center, y: 120), _person, _panel];
    }

    public BlockButton Button { get; }

    /// <summary>The name of the character's portrait. Set it on screens that show different characters.</summary>
    public string Person { set => _person.Sprite = App.Assets.Get<Sprite>(value); }

    /// <summary>Called when the player clicks the close button. If null, there is no close button, but a click outside can still close the screen.</summary>
    public Action? Closing
    {
        set
        {
            _close.Clicked = value;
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

        var content = _content.Rect.Size * _content.Object.Scale.X;
        float aboveContent = hasTexts ? AboveText + TextHeight + BelowText : AboveContentWithoutTexts;
        float height = _panel.Content.Rect.Margins.Height + aboveContent + content.Y + BelowContent;
        _panel.Rect.Size = new(MathF.Max(MinWidth, content.X + 2 * ContentMargin), height);
        _panel.Rect.Position = new(0, PanelBottom + height / 2);

        // The portrait begins behind the panel, and ends below the upper edge of the screen.
        float personBottom = PanelBottom + height - PersonOverlap, screenTop = KitCanvas.Narrowest.Y / 2;
        _person.Rect.Size = new(MathF.Min(PersonSize, screenTop - personBottom));
        _person.Rect.Position = new(0, personBottom);
    }

    protected override void OnEnable()
    {
        _person.Animate(-300, 0, .4f, y => _person.Rect.Shift = new(0, y), Ease.OutBack).InRealTime();
        _panel.Animate(.85f, 1, .3f, size => _panel.Object.Scale = new(size), Ease.OutBack).InRealTime();
    }
}
