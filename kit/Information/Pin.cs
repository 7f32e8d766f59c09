namespace Corvane.Kit;

/// <summary>A bubble that points at an object in the world and can be clicked. The tail of the bubble ends at the lower edge of the rectangle.</summary>
/// <remarks>It shows a picture and, if needed, a small sign on its corner and a ring with the progress.</remarks>
public sealed class Pin : UIComponent
{
    /// <summary>How far the tail reaches below the round part, in UI units.</summary>
    const float Tail = 20;

    readonly Button _button = new() { IgnoresDoubleClicks = true };
    readonly ShapeImage _bubble = new();
    readonly Image _picture;
    readonly float _radius;
    State _state;

    /// <summary>The sign on the corner and what it shows. Both are null without a sign.</summary>
    UIComponent? _sign;
    (string Glyph, Tone Tone)? _mark;

    /// <summary>The ring that shows the <see cref="Progress"/>. Created when it is first needed, because most pins have none.</summary>
    Ring? _ring;

    public Pin(string icon, float radius = 46)
    {
        _radius = radius;
        Rect.Size = new(2 * radius, 2 * radius + Tail);
        Rect.Pivot = new(.5f, 0);
        _picture = new() { KeepsAspect = true, TakesPointers = false, Rect = { Size = new(radius * 1.62f) } };
        Icon = icon;
        With = [_button];
        _bubble.Rect.Anchor = Anchor.Top;
        _bubble.Rect.Size = new(2 * radius);
        _bubble.Object.AddChild(_picture);
        Children = [_bubble];
        IsReady = true;
    }

    public enum State
    {
        /// <summary>The pin only shows where something is.</summary>
        None,

        /// <summary>A click starts, finishes or collects something.</summary>
        Ready,

        /// <summary>The player has to wait, or to do something else first. The bubble is yellow.</summary>
        Waiting,

        /// <summary>A click could finish something, but the player lacks an item for it. The bubble has a red rim.</summary>
        Lacking,
    }

    public Action? Clicked { get => _button.Clicked; set => _button.Clicked = value; }

    /// <summary>The name of the picture.</summary>
    public string Icon
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            _picture.Sprite = App.Assets.Get<Sprite>(value);
        }
    }

    /// <summary>Whether the state is <see cref="State.Ready"/>.</summary>
    /// <remarks>Setting this to true also shows a check mark. Setting it to false changes the state to <see cref="State.Waiting"/>.</remarks>
    public bool IsReady
    {
        get => _state == State.Ready;
        set => Show(value ? State.Ready : State.Waiting, value ? ("check", Tone.Leaf) : null);
    }

    /// <summary>The progress from 0 to 1, which is shown as a ring around the picture. Null hides the ring.</summary>
    public float? Progress
    {
        set
        {
            _ring?.Object.Active = value != null;
            if (value is not { } share)
                return;
            if (_ring == null)
            {
                _ring = new(Tone.Leaf, _radius - 2);
                _ring.Rect.Anchor = Anchor.Center;
                _bubble.Add(_ring);
                // Adding the picture again moves it in front of the ring.
                _bubble.Add(_picture);
            }
            _ring.Value = share;
        }
    }

    /// <summary>Changes the state and the sign on the corner.</summary>
    /// <param name="state">The new state.</param>
    /// <param name="mark">The glyph and the colours of the sign. Null for no sign.</param>
    public void Show(State state, (string Glyph, Tone Tone)? mark = null)
    {
        if (_state != state)
        {
            _state = state;
            _bubble.Shape = new BubbleShape(state == State.Waiting ? Palette.Butter : Palette.White, new(_radius, 2 * _radius + Tail), _radius)
            {
                Rim = state == State.Lacking ? Tone.Berry.Face : null
            };
        }
        if (_mark != mark)
        {
            _mark = mark;
            ReplaceSign();
        }
    }

    void ReplaceSign()
    {
        _sign.DestroyObject();
        _sign = null;
        if (_mark is not var (glyph, tone))
            return;
        _sign = _bubble.Object.AddChild(Badge.Sign(glyph, tone, 16));
        _sign.Rect.Position = new(_radius * .78f, _radius * .85f);
    }
}
