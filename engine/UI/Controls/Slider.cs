/*
 * Turns pointer positions into a number and shows it through anchors. A press or drag goes through
 * Follow to the Value setter, which rounds, clamps, stores, updates the anchors and then calls
 * Changed. New limits pass through the same setter, so the stored value keeps fitting them.
 */
namespace Engine;

/// <summary>Chooses a number by dragging. The handle and the end of the bar move with it, between the sides of their parents.</summary>
public sealed class Slider : Control, IPointerDrag
{
    public float Value
    {
        get;
        set
        {
            // Clamped after rounding, because a step can overshoot: from 0 to 1 with Step .35, 1
            // rounds to 1.05 and becomes 1. Math.Clamp throws on reversed limits, so Min wins
            // while it exceeds Max.
            value = Math.Clamp(Step > 0 ? Min + MathF.Round((value - Min) / Step) * Step : value, Min, MathF.Max(Min, Max));
            if (field == value)
                return;
            field = value;
            Show();
            Changed?.Invoke(value);
        }
    }

    public float Min { get; set => SetLimit(ref field, value); }
    public float Max { get; set => SetLimit(ref field, value); } = 1;

    /// <summary>Values lie this far apart; 0 allows all.</summary>
    public float Step { get; set => SetLimit(ref field, value); }

    public UIRect? Handle
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    public UIRect? Bar
    {
        get;
        set
        {
            field = value;
            Show();
        }
    }

    public Action<float>? Changed { get; set; }

    void IPointerDrag.OnPointerDrag(PointerEvent e)
    {
        if (CanUse)
            Follow(e);
    }

    private protected override void OnPressed(PointerEvent e) => Follow(e);

    void Follow(PointerEvent e)
    {
        // The handle's anchors are fractions of its parent, so the pointer is measured there too.
        var track = Handle?.Parent ?? Rect;
        if (track.Width > 0 && track.FromScreen(e.Position, out var point))
            Value = Min + (Max - Min) * Math.Clamp((point.X - track.Local.X) / track.Width, 0, 1);
    }

    void SetLimit(ref float field, float value)
    {
        if (field == value)
            return;
        field = value;
        Value = Value;
        // The setter returns early if the value still fits, although its share of the range may
        // have changed.
        Show();
    }

    void Show()
    {
        float part = Max > Min ? (Value - Min) / (Max - Min) : 0;
        if (Bar is { } bar)
            bar.AnchorMax = new(part, bar.AnchorMax.Y);
        if (Handle is { } handle)
            (handle.AnchorMin, handle.AnchorMax) = (new(part, handle.AnchorMin.Y), new(part, handle.AnchorMax.Y));
    }
}
