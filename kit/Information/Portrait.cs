namespace Corvane.Kit;

/// <summary>A person in a round frame; hat and hands may leave it at the top.</summary>
public sealed class Portrait : UIComponent
{
    readonly ShapeImage _frame = new() { TakesPointers = false };
    readonly Color _back;
    readonly float _radius;

    /// <param name="person">From the chest up, with the hat near the upper edge.</param>
    /// <param name="back">Light behind the person.</param>
    /// <param name="radius">Of the frame.</param>
    public Portrait(Sprite person, Color back, float radius = 56)
    {
        (_back, _radius) = (back, radius);
        float height = radius * 2.62f, width = height * person.Pixels.Width / person.Pixels.Height;
        var picture = new Image { Sprite = person, TakesPointers = false, Rect = { Size = new(width, height), Anchor = Anchor.Bottom, Position = new(0, radius * -.05f) } };
        var window = new PortraitWindowShape(radius);
        Rect.Size = new(2 * radius);
        With = [_frame];
        Children =
        [
            // The shape itself isn't seen: it only cuts.
            new ShapeImage { Shape = window, Color = Color.Clear, TakesPointers = false, With = [new Mask()], Rect = { Size = window.Size }, Children = [picture] },
        ];
        Ring = Palette.White;
    }

    /// <summary>Of the frame: a green one for a quest that is done.</summary>
    public Color Ring { set => _frame.Shape = new PortraitBackShape(_radius, _back, value); }
}
