/*
 * Keeps the on/off state in a Toggle and mirrors it in the track's colours and the knob's shift.
 * The toggle reports a change to Show, which repaints, moves the knob and then calls Changed. The
 * constructor paints the off look directly, without calling Changed.
 */
namespace Corvane.Kit;

/// <summary>A switch that is on or off, as in the settings.</summary>
public sealed class Switch : UIComponent
{
    /// <summary>
    /// Travel is 104 - 56 = 48, so the 46 wide knob moves from 5..51 to 53..99, with the same inset
    /// at both ends.
    /// </summary>
    const float Width = 104, Height = 56, Inset = 5, Travel = Width - Height;

    readonly Toggle _toggle = new();
    readonly ShapeImage _track = new();
    readonly ShapeImage _knob = new()
    {
        Shape = new BlockShape(Tone.Milk with { Face = Palette.White }, (Height - 2 * Inset) / 2, 4, 3),
        TakesPointers = false
    };
    Tween? _move;

    public Switch()
    {
        Rect.Size = new(Width, Height);
        _knob.Rect.Anchor = Anchor.Left;
        _knob.Rect.Size = new(Height - 2 * Inset, Height - 2 * Inset + 2);
        _knob.Rect.Position = new(Inset, 0);
        _toggle.Changed = Show;
        With = [_toggle, _track];
        Children = [_knob];
        Paint(false);
    }

    public bool IsOn { get => _toggle.IsOn; set => _toggle.IsOn = value; }

    public Action<bool>? Changed { get; set; }

    void Show(bool on)
    {
        Paint(on);
        // Two running tweens would both set the shift. The new one starts from wherever the knob
        // is now.
        _move?.Kill();
        if (IsRunning)
            _move = this.Animate(_knob.Rect.Shift.X, on ? Travel : 0, .14f, x => _knob.Rect.Shift = new(x, 0), Ease.OutBack).InRealTime();
        else
            _knob.Rect.Shift = new(on ? Travel : 0, 0);
        Changed?.Invoke(on);
    }

    void Paint(bool on) => _track.Shape = new WellShape(on ? Tone.Leaf.Face : Palette.Biscuit, on ? Tone.Leaf.Lip : Palette.Crust, Height / 2);
}
