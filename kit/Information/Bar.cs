namespace Corvane.Kit;

/// <summary>A progress bar with a text in the middle.</summary>
public sealed class Bar : UIComponent, ITextControl
{
    const float Inset = 4;

    readonly ShapeImage _track = new() { TakesPointers = false }, _fill = new() { TakesPointers = false }, _extra = new() { TakesPointers = false };
    readonly Label _text;
    readonly float _thickness;
    readonly bool _isVertical;
    Tone _tone;

    /// <param name="tone">The colours of the filled part.</param>
    /// <param name="thickness">The height of a horizontal bar, or the width of a vertical one.</param>
    /// <param name="isVertical">Whether the bar is vertical. It then fills from the bottom.</param>
    public Bar(Tone tone, float thickness = 40, bool isVertical = false)
    {
        (_tone, _thickness, _isVertical) = (tone, thickness, isVertical);
        _text = Lettering.Outlined("", thickness * (isVertical ? .45f : .65f), outline: .22f);
        _text.Rect.Anchor = Anchor.Fill;
        _text.Rect.Margins = 0;
        _track.Shape = new WellShape(Palette.Biscuit, Palette.Crust, thickness / 2, 3);
        foreach (var fill in (ShapeImage[])[_extra, _fill])
        {
            fill.Rect.AnchorMin = default;
            fill.Rect.Pivot = isVertical ? new(.5f, 1) : new(1, .5f);
            fill.Rect.Position = default;
        }
        var window = new ShapeImage { Shape = new PlateShape(Palette.White, thickness / 2 - Inset), Color = Color.Clear, TakesPointers = false };
        Rect.Size = isVertical ? new(thickness, 300) : new(300, thickness);
        With = [_track];
        Children = [new Panel { With = [window, new Mask()], Rect = { Anchor = Anchor.Fill, Margins = Inset }, Children = [_extra, _fill] }, _text];
        Show();
    }

    /// <summary>The filled part of the bar, from 0 to 1.</summary>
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

    /// <summary>The length of a green part that follows the filled one, from 0 to 1. It shows how much of the progress a speed-up has added.</summary>
    public float Extra
    {
        get;
        set
        {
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
        Show(_fill, _tone, Value);
        Show(_extra, Tone.Leaf, Extra > 0 ? MathF.Min(Value + Extra, 1) : 0);
    }

    void Show(ShapeImage fill, Tone tone, float value)
    {
        float thickness = _thickness - 2 * Inset;
        fill.Shape = new BarFillShape(tone, thickness, _isVertical);
        fill.Object.Active = value > 0;
        fill.Rect.AnchorMax = _isVertical ? new(1, value) : new(value, 1);
        // The filled part is at least as long as it is thick, so that its ends are round. For small values, its start lies outside the bar, hidden by the mask.
        fill.Rect.MinWidth = fill.Rect.MinHeight = thickness;
    }
}
