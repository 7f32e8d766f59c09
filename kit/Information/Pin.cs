namespace Corvane.Kit;

/// <summary>A bubble over a thing in the world that waits for a tap. Its rectangle ends where the tail points.</summary>
public sealed class Pin : UIComponent
{
    const float Tail = 20;

    readonly Button _button = new();
    readonly ShapeImage _bubble = new();
    readonly Image _picture;
    readonly float _radius;
    UIComponent? _mark;

    public Pin(string icon, float radius = 46)
    {
        _radius = radius;
        Rect.Size = new(2 * radius, 2 * radius + Tail);
        Rect.Pivot = new(.5f, 0);
        _picture = Icons.Image(icon, radius * 1.62f);
        With = [_button];
        _bubble.Rect.Anchor = Anchor.Top;
        _bubble.Rect.Size = new(2 * radius);
        _bubble.Object.AddChild(_picture);
        Children = [_bubble];
        IsReady = true;
    }

    public Action? Clicked { get => _button.Clicked; set => _button.Clicked = value; }

    public string Icon { set => _picture.Sprite = App.Assets.Get<Sprite>(value); }

    /// <summary>There is something to collect.</summary>
    public bool IsReady
    {
        get;
        set
        {
            field = value;
            Mark = value ? ("check", Tone.Leaf) : null;
            Paint(value ? Palette.White : Palette.Butter);
        }
    }

    /// <summary>Its time has come, but something for it is missing.</summary>
    public void ShowLacking()
    {
        IsReady = false;
        Paint(Palette.White, Tone.Berry.Face);
    }

    /// <summary>The sign on its corner.</summary>
    public (string Glyph, Tone Tone)? Mark
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _mark.DestroyObject();
            if (value is not { } mark)
                return;
            _mark = _bubble.Object.AddChild(Badge.Sign(mark.Glyph, mark.Tone, 16));
            _mark.Rect.Position = new(_radius * .78f, _radius * .85f);
        }
    }

    void Paint(Color color, Color? rim = null) => _bubble.Shape = new BubbleShape(color, new(_radius, 2 * _radius + Tail), _radius) { Rim = rim };
}
