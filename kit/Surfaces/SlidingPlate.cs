namespace Corvane.Kit;

/// <summary>A plate that slides up over the content of a card, and down again. It is invisible while it is below the card.</summary>
public sealed class SlidingPlate : UIComponent
{
    readonly Panel _plate;
    readonly float _distance;
    Tween? _slide;

    /// <param name="color">The colour of the plate.</param>
    /// <param name="radius">The radius of its corners, in UI units.</param>
    /// <param name="distance">How far the plate slides, in UI units. At least the height of this component.</param>
    /// <param name="content">What is on the plate.</param>
    public SlidingPlate(Color color, float radius, float distance, UIComponent content)
    {
        _distance = distance;
        _plate = new() { With = [new ShapeImage { Shape = new PlateShape(color, radius) }], Object = { Active = false }, Children = [content] };
        With = [new Mask()];
        Children = [_plate.In(Anchor.Fill)];
    }

    /// <summary>Whether the plate covers the card, or is on its way there.</summary>
    public bool IsUp { get; private set; }

    /// <summary>Slides the plate up or down.</summary>
    public void Slide(bool up)
    {
        IsUp = up;
        _plate.Object.Active = true;
        _slide?.Kill();
        var (from, to) = up ? (-_distance, 0f) : (0f, -_distance);
        _slide = _plate.Animate(from, to, .22f, y => _plate.Rect.Shift = new(0, y), Ease.OutCubic).InRealTime().OnEnd(isComplete =>
        {
            // Otherwise, the plate is already moving in the other direction, or was hidden.
            if (isComplete)
                _plate.Object.Active = up;
        });
    }

    /// <summary>Hides the plate without an animation.</summary>
    public void Hide()
    {
        _slide?.Kill();
        _plate.Object.Active = false;
        IsUp = false;
    }
}
