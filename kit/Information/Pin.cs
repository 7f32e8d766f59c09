namespace Corvane.Kit;

/// <summary>A bubble over a thing in the world that waits for a tap. Its rectangle ends where the tail points.</summary>
public sealed class Pin : UIComponent
{
    const float Tail = 20;

    readonly Button _button = new();
    readonly ShapeImage _bubble = new();
    readonly UIComponent _check = Badge.Check(16);
    readonly float _radius;

    public Pin(string icon, float radius = 46)
    {
        _radius = radius;
        Rect.Size = new(2 * radius, 2 * radius + Tail);
        Rect.Pivot = new(.5f, 0);
        var picture = Icons.Image(icon, radius * 1.62f);
        _check.Rect.Position = new(radius * .78f, radius * .85f);
        With = [_button];
        _bubble.Rect.Anchor = Anchor.Top;
        _bubble.Rect.Size = new(2 * radius);
        _bubble.Object.AddChild(picture);
        _bubble.Object.AddChild(_check);
        Children = [_bubble];
        IsReady = true;
    }

    public Action? Clicked { get => _button.Clicked; set => _button.Clicked = value; }

    /// <summary>There is something to collect.</summary>
    public bool IsReady
    {
        get;
        set
        {
            field = value;
            _check.Object.Active = value;
            _bubble.Shape = new BubbleShape(value ? Palette.White : Palette.Butter, new(_radius, 2 * _radius + Tail), _radius);
        }
    }
}
