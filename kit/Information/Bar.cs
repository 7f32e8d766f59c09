namespace Corvane.Kit;

/// <summary>How far something is, with the number in the middle.</summary>
public sealed class Bar : UIComponent, ITextControl
{
    const float Inset = 4;

    readonly ShapeImage _track = new() { TakesPointers = false }, _fill = new() { TakesPointers = false };
    readonly Label _text;
    Tone _tone;

    public Bar(Tone tone, float height = 40)
    {
        _tone = tone;
        _text = Lettering.Outlined("", height * .65f, outline: .22f);
        _text.Rect.Anchor = Anchor.Fill;
        _text.Rect.Margins = 0;
        _track.Shape = new WellShape(Palette.Biscuit, Palette.Crust, height / 2, 3);
        _fill.Rect.AnchorMax = new(0, 1);
        _fill.Rect.AnchorMin = default;
        _fill.Rect.Pivot = new(0, .5f);
        _fill.Rect.Position = default;
        Rect.Size = new(300, height);
        With = [_track];
        Children = [new Panel { Rect = { Anchor = Anchor.Fill, Margins = Inset }, Children = [_fill] }, _text];
        Show();
    }

    /// <summary>From 0 to 1.</summary>
    public float Value
    {
        get;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (field == value)
                return;
            field = value;
            Show();
        }
    }

    public Tone Tone
    {
        get => _tone;
        set
        {
            _tone = value;
            Show();
        }
    }

    public string Text { get => _text.Text; set => _text.Text = value; }

    public Label Label => _text;

    void Show()
    {
        float height = Rect.Size.Y - 2 * Inset;
        _fill.Shape = new BarFillShape(_tone, height);
        _fill.Object.Active = Value > 0;
        _fill.Rect.AnchorMax = new(Value, 1);
        // So that its ends stay round.
        _fill.Rect.MinWidth = height;
    }
}
