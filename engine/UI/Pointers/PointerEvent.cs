namespace Engine;

/// <summary>One pointer during an event. The engine reuses it: <see cref="Copy"/> to keep it.</summary>
public sealed class PointerEvent
{
    SceneObject? _over;
    bool _overIsKnown;

    internal PointerEvent() { }

    /// <summary>0 for the mouse, then one number for each finger while it is down.</summary>
    public int Pointer { get; internal set; }

    public MouseButton Button { get; internal set; }
    public Vector2 Position { get; internal set; }
    public Vector2 Delta { get; internal set; }
    public Vector2 Scroll { get; internal set; }
    public Vector2 PressPosition { get; internal set; }

    /// <summary>Seconds since it was pressed.</summary>
    public float PressTime { get; internal set; }

    /// <summary>2 for the second click of a double click.</summary>
    public int ClickCount { get; internal set; }

    /// <summary>Whoever took the click has done nothing with it.</summary>
    internal bool IsIgnored { get; set; }

    /// <summary>Camera of the canvas or collider that was pressed. Null on a screen canvas.</summary>
    public Camera? Camera { get; internal set; }

    /// <summary>The object right under the pointer now.</summary>
    public SceneObject? Over
    {
        // Drags move many times a frame and seldom ask.
        get => (_overIsKnown ? _over : Over = App.Pointers.Top(Position)).Alive();
        set
        {
            _over = value;
            _overIsKnown = true;
        }
    }

    /// <summary>The object right under the pointer when it was pressed, whoever took the event.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>Who gets the drag. Setting it hands the drag on, also half-way: the old one gets its end, the new one a beginning.</summary>
    public SceneObject? Dragged { get; set; }

    /// <summary>The copy can be changed and sent on without touching the real pointer.</summary>
    public PointerEvent Copy() => (PointerEvent)MemberwiseClone();

    internal void MoveTo(Vector2 position)
    {
        Delta = position - Position;
        Position = position;
        _overIsKnown = false;
    }
}
