namespace Corvane.Kit;

/// <summary>The base class of buttons that look like a toy block. When the player presses the button, its face and everything on it move down.</summary>
public abstract class BlockControl : UIComponent
{
    const float DownTime = .06f, UpTime = .14f;

    readonly Button _button = new();
    readonly ShapeImage _lip = new() { TakesPointers = false };
    readonly ShapeImage _face = new() { TakesPointers = false };
    readonly float _radius, _press;
    Tone _tone;
    bool _isDown;
    Tween? _move;

    protected BlockControl(Tone tone, float radius, float lip)
    {
        _radius = radius;
        // The lip is the part of the block below the face. At least 2 units of it stay visible when the face is pressed down.
        _press = MathF.Min(6, lip - 2);
        _tone = tone;
        _lip.Rect.Anchor = _face.Rect.Anchor = Anchor.Fill;
        // Without the upper margin, the lip would show above the face while the face is pressed down.
        _lip.Rect.Margins = new(0, _press, 0, 0);
        _face.Rect.Margins = new(0, 0, 0, lip);
        _button.StateChanged = _ => Show(State);
        With = [_button, new TouchArea()];
        Children = [_lip, _face];
    }

    public Action? Clicked { get => _button.Clicked; set => _button.Clicked = value; }

    public bool Interactable { get => _button.Interactable; set => _button.Interactable = value; }

    /// <inheritdoc cref="Button.IgnoresDoubleClicks"/>
    public bool IgnoresDoubleClicks { get => _button.IgnoresDoubleClicks; set => _button.IgnoresDoubleClicks = value; }

    public ControlState State => ShownState ?? _button.State;

    /// <summary>The state that the button shows instead of its real one, or null. Meant for pages that present all states of a button.</summary>
    public ControlState? ShownState
    {
        get;
        set
        {
            field = value;
            Show(State);
        }
    }

    public Tone Tone
    {
        get => _tone;
        set
        {
            if (_tone == value)
                return;
            _tone = value;
            Repaint();
        }
    }

    /// <summary>The front of the block. Add parts to it that should move down with it.</summary>
    protected ShapeImage Face => _face;

    /// <summary>Sets the colours of everything on the face, so that they fit the tone of the block.</summary>
    protected abstract void Paint(Tone tone, bool enabled);

    /// <summary>Updates all colours. Constructors of derived classes call this after they have created all parts.</summary>
    protected void Repaint() => Paint(State);

    void Show(ControlState state)
    {
        Paint(state);
        bool isPressed = state == ControlState.Pressed, wasPressed = _isDown;
        _isDown = isPressed;
        if (isPressed == wasPressed)
            return;
        float from = -_face.Rect.Shift.Y;
        _move?.Kill();
        if (!IsRunning)
            Lower(isPressed ? _press : 0);
        else if (isPressed)
            _move = this.Animate(from, _press, DownTime, Lower, Ease.Linear).InRealTime();
        else
            _move = Rise(from);
    }

    /// <summary>Moves the face up again. If the press was too short for the face to reach the bottom, it first moves all the way down.</summary>
    Tween Rise(float from)
    {
        float rest = (1 - from / _press) * DownTime;
        return this.Animate(-rest, UpTime, rest + UpTime, time =>
            Lower(_press * (time < 0 ? 1 + time / DownTime : 1 - Ease.OutBack.At(time / UpTime))), Ease.Linear).InRealTime();
    }

    void Lower(float by) => _face.Rect.Shift = new(0, -by);

    void Paint(ControlState state)
    {
        var tone = state switch
        {
            ControlState.Hovered => Tone.Hovered,
            ControlState.Pressed => Tone.Pressed,
            ControlState.Disabled => Tone.Off,
            _ => Tone,
        };
        _lip.Shape = new LipShape(tone.Lip, _radius, HasShadow: state != ControlState.Pressed);
        _face.Shape = new FaceShape(tone.Face, tone.Light, _radius);
        Paint(state == ControlState.Disabled ? Tone.Off : Tone, state != ControlState.Disabled);
    }
}
