/*
 * Turns presses and drags into a value from 0 to 1: both go through Follow, which converts the
 * pointer's position, to Set, which clamps the value, moves the bar and knob, and reports it.
 */
namespace Corvane.Gallery;

/// <summary>A slider for a value from 0 to 1.</summary>
sealed class Slider : UIComponent, IPointerDown, IPointerDragBegin, IPointerDrag
{
    const float Knob = 36, Track = 22;

    /// <summary>
    /// Raised by (36 - 22) / 2 = 7 units, which centres the bar on the higher knob.
    /// </summary>
    readonly Bar _bar = new(Tone.Sky, Track)
    {
        Rect = { AnchorMin = default, AnchorMax = new(1, 0), Pivot = new(.5f, 0), Position = new(0, (Knob - Track) / 2), Size = new(0, Track) }
    };
    readonly ShapeImage _knob = new()
    {
        Shape = new BlockShape(Tone.Milk with { Face = Palette.White }, Knob / 2, 4, 3),
        TakesPointers = false,
        Rect = { Size = new(Knob) }
    };
    readonly Action<float> _changed;

    /// <param name="label">What the slider changes.</param>
    /// <param name="value">The initial value.</param>
    /// <param name="changed">Called with the initial value, and after each change.</param>
    public Slider(string label, float value, Action<float> changed)
    {
        _changed = changed;
        var title = Lettering.Plain(label, 18, Palette.Mocha);
        title.Rect.Anchor = Anchor.Top;
        Rect.Size = new(200, Knob + 22);
        With = [new TouchArea()];
        Children = [title, _bar, _knob];
        // Runs the callback before the constructor returns, so _changed must be assigned by now.
        Set(value);
    }

    void IPointerDown.OnPointerDown(PointerEvent e) => Follow(e);

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e) { }

    void IPointerDrag.OnPointerDrag(PointerEvent e) => Follow(e);

    void Follow(PointerEvent e)
    {
        // The knob's centre stays half a knob from either end: at width 200, x = 100 gives (100 -
        // 18) / 164 = 0.5.
        if (Rect.FromScreen(e.Position, out var point))
            Set((point.X - Rect.Local.X - Knob / 2) / (Rect.Width - Knob));
    }

    void Set(float value)
    {
        value = Math.Clamp(value, 0, 1);
        _bar.Value = value;
        // Moving the pivot with the anchor keeps the knob inside the slider at 0 and 1.
        _knob.Rect.AnchorMin = _knob.Rect.AnchorMax = _knob.Rect.Pivot = new(value, 0);
        _changed(value);
    }
}
