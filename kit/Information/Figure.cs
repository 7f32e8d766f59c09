namespace Corvane.Kit;

/// <summary>The picture of a whole person. The lower edge of the rectangle is at the person's feet.</summary>
public sealed class Figure : UIComponent
{
    readonly Image _picture = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    /// <param name="person">The picture of the person, or null if <see cref="Person"/> is set later.</param>
    /// <param name="height">The width and height of the picture, in UI units.</param>
    public Figure(Sprite? person, float height)
    {
        _picture.Sprite = person;
        Rect.Size = new(height);
        Rect.Anchor = Anchor.Bottom;
        Children = [_picture];
    }

    public Sprite Person { get => _picture.Sprite!; set => _picture.Sprite = value; }

    /// <summary>Whether the picture is mirrored, so that the person looks in the opposite direction.</summary>
    public bool IsMirrored { set => _picture.Object.Scale = new(value ? -1 : 1, 1, 1); }

    /// <summary>Whether the person is darker, because another person is speaking.</summary>
    public bool IsQuiet { set => _picture.Color = value ? Color.Hex(0xB4B0C6) : Color.White; }
}
