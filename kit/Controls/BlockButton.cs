namespace Corvane.Kit;

/// <summary>A button that can show a glyph (a simple symbol, such as a cross), a text, an icon and a price, in this order.</summary>
/// <remarks>
/// If the content is too wide, first the letters get smaller, then the glyph is hidden, then the text gets a second line.
/// If the text is a single word, its letters get even smaller instead.
/// </remarks>
public sealed class BlockButton : BlockControl, ITextControl
{
    const float Padding = 18;

    /// <summary>A text of several words gets a second line before its letters get smaller than this size or this share of <see cref="FontSize"/>.</summary>
    const float SmallestText = 24, MostShrinking = .75f;

    /// <summary>The lengths of the parts, relative to the size of the letters.</summary>
    /// <remarks>The space for the icon is narrower than the icon, because the icon's rim and shadow may overlap the text beside it.</remarks>
    const float GlyphSize = 1.15f, IconSize = 1.6f, IconSpace = IconSize * .86f, Gap = .3f;

    readonly Label _text = Lettering.Plain("", 34), _price = Lettering.Plain("", 34);
    readonly Image _icon = new() { KeepsAspect = true, TakesPointers = false };
    readonly Panel _iconContainer = new();
    readonly Glyph _glyph = new("check", 34);
    readonly Row _row = new() { Align = new(.5f), Padding = new(Padding, 0) };

    public BlockButton(Tone tone, string text = "", float radius = 24) : base(tone, radius, lip: 9)
    {
        _text.Text = text;
        _iconContainer.Add(_icon);
        Face.Add(new Panel { With = [_row], Children = [_glyph, _text, _iconContainer, _price] }.In(Anchor.Fill));
        // Whenever the button gets another size, its face is rebuilt. The content must then be fitted again.
        Face.Rebuilt = Fit;
        Fit();
        Repaint();
    }

    public string Text { get => _text.Text; set => Change(() => _text.Text = value); }

    public Label Label => _text;

    /// <summary>The name of the glyph in front of the text, or null.</summary>
    public string? Glyph { get; set => Change(() => field = value); }

    /// <summary>The name of the picture after the text, or null.</summary>
    public string? Icon
    {
        get;
        set => Change(() =>
        {
            field = value;
            if (value != null)
                _icon.Sprite = App.Assets.Get<Sprite>(value);
        });
    }

    /// <summary>The price after the text, or an empty string.</summary>
    /// <remarks>A button that has ever had a price ignores double clicks, so that players don't pay twice.</remarks>
    public string Price
    {
        get => _price.Text;
        set
        {
            Change(() => _price.Text = value);
            IgnoresDoubleClicks |= value != "";
        }
    }

    /// <summary>Whether the player can't afford the price, which is then red.</summary>
    public bool IsTooExpensive { get; set => Change(() => field = value); }

    public float FontSize { get; set => Change(() => field = value); } = 34;

    /// <summary>Adds a component to the face of the button. It moves down with the face when the button is pressed.</summary>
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

    /// <summary>Changes one of the parts, and then fits and colours all of them again.</summary>
    void Change(Action change)
    {
        change();
        Fit();
        Repaint();
    }

    /// <summary>Chooses the size of the letters, and whether the glyph is visible, for the current width of the button.</summary>
    void Fit()
    {
        float room = Face.Rect.Width > 0 ? Face.Rect.Width - 2 * Padding : float.PositiveInfinity;
        float smallest = MathF.Max(MathF.Min(FontSize, SmallestText), FontSize * MostShrinking);
        // The glyph is hidden if there is no room for it even beside the smallest letters. If the button has no words, it needs the glyph.
        // A price without an icon is a word, such as "Free".
        bool hasWord = Text != "" || (Price != "" && Icon == null);
        bool hasGlyph = Glyph != null && (!hasWord || WidthFor(smallest, hasGlyph: true) <= room);

        // The size at which everything fits into one line. If it is too small, the text gets a second line instead.
        float fitting = FontSize * MathF.Min(1, room / WidthFor(FontSize, hasGlyph));
        bool canWrap = Text.Contains(' ');
        float size = MathF.Max(canWrap ? smallest : 0, fitting);
        // The tolerance is for rounding errors, because a fitted line is exactly as wide as the button allows.
        Show(size, hasGlyph, wraps: WidthFor(size, hasGlyph) > room + 1);
    }

    /// <summary>Returns how much space the content needs on a single line if its letters have this size.</summary>
    float WidthFor(float size, bool hasGlyph)
    {
        int parts = 0;
        float width = 0;
        if (hasGlyph)
            Add(GlyphSize * size);
        if (Text != "")
            Add(_text.Measure().X / _text.FontSize * size);
        if (Icon != null)
            Add(IconSpace * size);
        if (Price != "")
            Add(_price.Measure().X / _price.FontSize * size);
        return MathF.Max(width, 1);

        void Add(float part)
        {
            width += parts == 0 ? part : part + Gap * size;
            parts++;
        }
    }

    void Show(float size, bool hasGlyph, bool wraps)
    {
        _row.Gap = Gap * size;
        _price.FontSize = size;
        _text.FontSize = size;
        _text.LineSpacing = wraps ? 1.12f : 1.3f;
        _text.Wraps = wraps;
        _text.Object.Active = Text != "";
        _price.Object.Active = Price != "";
        _glyph.Object.Active = hasGlyph;
        if (hasGlyph)
            _glyph.Name = Glyph!;
        _glyph.Rect.Size = new(GlyphSize * size);
        _iconContainer.Object.Active = Icon != null;
        _icon.Rect.Size = new(IconSize * size);
        _iconContainer.Rect.Size = new(IconSpace * size, size);
    }
}
