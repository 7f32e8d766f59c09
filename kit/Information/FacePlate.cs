namespace Corvane.Kit;

/// <summary>A face in a round frame. For a picture of a person's head and chest, use a <see cref="Portrait"/>.</summary>
public sealed class FacePlate : UIComponent, IRinged
{
    readonly ShapeImage _plate = new() { TakesPointers = false };
    readonly Color _back;
    readonly float _radius, _ringWidth;

    /// <param name="back">The colour behind the face.</param>
    /// <param name="radius">The radius of the plate with its frame, in UI units.</param>
    public FacePlate(Sprite face, Color back, float radius)
    {
        _back = back;
        _ringWidth = .12f * radius;
        _radius = .88f * radius;
        With = [_plate];
        Rect.Size = new(1.76f * radius);
        Children = [new Image { Sprite = face, KeepsAspect = true, TakesPointers = false, Rect = { Size = new(1.84f * radius) } }];
        Ring = Palette.White;
    }

    public Color Ring { set => _plate.Shape = new PlateShape(_back, _radius) { Rim = (value, _ringWidth), HasShadow = true }; }
}
