namespace Corvane.Kit;

/// <summary>A button that can show a glyph (a simple symbol, such as a cross), a text, an icon and a price, in this order.</summary>
/// <remarks>If the content is too wide for the button, <see cref="ButtonLine"/> chooses what gets smaller or is hidden.</remarks>
public sealed class BlockButton : BlockControl, ITextControl
{
    /// <summary>The space to the left and to the right of the content.</summary>
    const float Padding = 18;

    /// <summary>The sizes of the pictures, relative to the font size.</summary>
    /// <remarks>The icon gets less space than it needs, because its rim and its shadow may overlap the text beside it.</remarks>
    const float GlyphSize = 1.15f, IconSize = 1.6f, IconSpace = IconSize * .86f;

    readonly Glyph _glyph = new("check", 34);
    readonly Label _text = Lettering.Plain("", 34), _price = Lettering.Plain("", 34);
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Panel _iconSpace = new();
    readonly Row _line = new() { Align = new(.5f), Padding = new(Padding, 0) };

    public BlockButton(Tone tone, string text = "", float radius = 24) : base(tone, radius, lip: 9)
    {
        _text.Text = text;
        _iconSpace.Add(_icon);
        _line.Add(_glyph, _text, _iconSpace, _price);
        Face.Add(_line.In(Anchor.Fill));
        // Whenever the button gets another size, its face is rebuilt. The content must then be fitted again.
        Face.Rebuilt = Fit;
        Refresh();
    }

    public string Text
    {
        get => _text.Text;
        set
        {
            _text.Text = value;
            Refresh();
        }
    }

    public Label Label => _text;

    /// <summary>The name of the glyph in front of the text, or null.</summary>
    public string? Glyph
    {
        get;
        set
        {
            if (value != null)
                _glyph.Name = value;
            Set(ref field, value);
        }
    }

    /// <summary>The name of the picture after the text, or null.</summary>
    public string? Icon
    {
        get;
        set
        {
            if (value != null)
                _icon.Sprite = App.Assets.Get<Sprite>(value);
            Set(ref field, value);
        }
    }

    /// <summary>The price after the text, or an empty string.</summary>
    /// <remarks>A button that has ever had a price ignores double clicks, so that players don't pay twice.</remarks>
    public string Price
    {
        get => _price.Text;
        set
        {
            _price.Text = value;
            IgnoresDoubleClicks |= value != "";
            Refresh();
        }
    }

    /// <summary>Whether the price is red, because the player can't afford it. Many callers don't set this, and check the wallet at the click.</summary>
    public bool IsTooExpensive { get; set => Set(ref field, value); }

    /// <summary>The font size of the text and the price, if there is enough room for it.</summary>
    public float FontSize { get; set => Set(ref field, value); } = 34;

    /// <summary>Adds a component in front of the button's content. The component moves down when the button is pressed.</summary>
    public void Put(UIComponent thing) => Face.Object.AddChild(thing);

    protected override void Paint(Tone tone, bool enabled)
    {
        _text.On(tone);
        _price.On(tone);
        if (IsTooExpensive && enabled)
            _price.Color = Tone.Berry.Lip;
        _glyph.On(tone);
        _icon.Color = Color.White.Fade(enabled ? 1 : .6f);
    }

    /// <summary>Stores the new value of a property, and shows it.</summary>
    void Set<T>(ref T property, T value)
    {
        property = value;
        Refresh();
    }

    void Refresh()
    {
        Fit();
        // The outlines of the texts depend on their font size, so this comes second.
        Repaint();
    }

    /// <summary>Fits the content into the current width of the button.</summary>
    void Fit()
    {
        var line = new ButtonLine(
            Glyph: Glyph == null ? 0 : GlyphSize,
            Text: _text.Measure().X / _text.FontSize,
            Icon: Icon == null ? 0 : IconSpace,
            Price: _price.Measure().X / _price.FontSize);
        float room = Face.Rect.Width - 2 * Padding;
        // Before its first layout, the button has no width. The content then gets its usual size.
        var (size, showsGlyph, wraps) = line.Fit(room > 0 ? room : float.PositiveInfinity, FontSize, canWrap: Text.Contains(' '));
        Arrange(size, showsGlyph, wraps);
    }

    void Arrange(float size, bool showsGlyph, bool wraps)
    {
        _line.Gap = ButtonLine.Gap * size;

        _glyph.Object.Active = showsGlyph;
        _glyph.Rect.Size = new(GlyphSize * size);

        _text.Object.Active = Text != "";
        _text.FontSize = size;
        _text.Wraps = wraps;
        _text.LineSpacing = wraps ? 1.12f : 1.3f;

        _iconSpace.Object.Active = Icon != null;
        _iconSpace.Rect.Size = new(IconSpace * size, size);
        _icon.Rect.Size = new(IconSize * size);

        _price.Object.Active = Price != "";
        _price.FontSize = size;
    }
}
