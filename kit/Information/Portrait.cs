namespace Corvane.Kit;

/// <summary>A person in a round frame. Hats and hands may extend beyond the frame at the top.</summary>
public sealed class Portrait : UIComponent, IRinged
{
    readonly ShapeImage _frame = new() { TakesPointers = false };
    readonly Color _back;
    readonly float _radius;

    /// <param name="person">A picture of the person's head and chest, with hardly any space above the head or hat.</param>
    /// <param name="back">The colour behind the person.</param>
    /// <param name="radius">The radius of the frame.</param>
    public Portrait(Sprite person, Color back, float radius = 56)
    {
        (_back, _radius) = (back, radius);
        float height = radius * 2.62f, width = height * person.Pixels.Width / person.Pixels.Height;
        var picture = new Image
        {
            Sprite = person,
            TakesPointers = false,
            Rect = { Size = new(width, height), Anchor = Anchor.Bottom, Position = new(0, radius * -.05f) }
        };
        var window = new PortraitWindowShape(radius);
        Rect.Size = new(2 * radius);
        With = [_frame];
        Children =
        [
            // This shape is invisible. It only clips the picture.
            new ShapeImage
            {
                Shape = window,
                Color = Color.Clear,
                TakesPointers = false,
                With = [new Mask()],
                Rect = { Size = window.Size },
                Children = [picture]
            },
        ];
        Ring = Palette.White;
    }

    /// <summary>The colour of the frame. For example, a completed quest has a green frame.</summary>
    public Color Ring { set => _frame.Shape = new PortraitBackShape(_radius, _back, value); }
}
