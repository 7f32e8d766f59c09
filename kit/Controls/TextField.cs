namespace Corvane.Kit;

/// <summary>A field in which the player can type a text.</summary>
public sealed class TextField : UIComponent
{
    readonly InputField _field = new();
    readonly ShapeImage _well = new() { Shape = Look(false) };

    public TextField(string hint, string? glyph = null, float fontSize = 28)
    {
        var label = new Label { Font = Fonts.Text, FontSize = fontSize, Color = Palette.Cocoa, Align = new(0, .5f) };
        var empty = new Label { Text = hint, Font = Fonts.Text, FontSize = fontSize, Color = Palette.Mocha.Fade(.7f), Align = new(0, .5f) };
        // The input field cuts off text that is too long. It must lie inside the rim, so that the text doesn't cover the rim.
        var inside = new Panel
        {
            With = [new TouchArea(), _field],
            Rect = { Anchor = Anchor.Fill, Margins = new(glyph == null ? 16 : 16 + fontSize * 1.4f, 0, 16, 0) },
            Children = [empty, label]
        };
        label.Rect.Anchor = empty.Rect.Anchor = Anchor.Fill;
        label.Rect.Margins = empty.Rect.Margins = 0;
        _field.Label = label;
        _field.Hint = empty;
        _field.FocusChanged = focused => _well.Shape = Look(focused);

        Rect.Size = new(320, fontSize * 2);
        With = [_well, new FocusOnPress(_field)];
        Children = [inside];
        if (glyph != null)
            Object.AddChild(new Glyph(glyph, fontSize) { Color = Palette.Mocha, Rect = { Anchor = Anchor.Left, Position = new(14, 0) } });
    }

    public string Text { get => _field.Text; set => _field.Text = value; }
    public int MaxLength { get => _field.MaxLength; set => _field.MaxLength = value; }
    public Action<string>? Changed { get => _field.Changed; set => _field.Changed = value; }
    public Action<string>? Submitted { get => _field.Submitted; set => _field.Submitted = value; }
    public InputField Field => _field;

    static WellShape Look(bool focused) => new(Palette.White, focused ? Tone.Leaf.Face : Palette.Crust, 16);

    /// <summary>Lets the player start typing with a click on the rim, which isn't part of the input field itself.</summary>
    sealed class FocusOnPress(InputField field) : UIComponent, IPointerClick
    {
        public void OnPointerClick(PointerEvent e) => field.Focus();
    }
}
