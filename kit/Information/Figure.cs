namespace Corvane.Kit;

/// <summary>A person from head to foot, beside what they say. The rectangle ends at their feet.</summary>
public sealed class Figure : UIComponent
{
    readonly Image _picture = new() { KeepsAspect = true, TakesPointers = false, Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    /// <param name="person">Their large picture.</param>
    /// <param name="height">Of somebody without a hat.</param>
    public Figure(Sprite person, float height)
    {
        _picture.Sprite = person;
        Rect.Size = new(height);
        Rect.Anchor = Anchor.Bottom;
        Children = [_picture];
    }

    public Sprite Person { get => _picture.Sprite!; set => _picture.Sprite = value; }

    /// <summary>Looks to the other side.</summary>
    public bool IsMirrored { set => _picture.Object.Scale = new(value ? -1 : 1, 1, 1); }

    /// <summary>Listens, while somebody else speaks.</summary>
    public bool IsQuiet { set => _picture.Color = value ? Color.Hex(0xB4B0C6) : Color.White; }
}
