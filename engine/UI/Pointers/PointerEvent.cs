namespace Engine;

/// <summary>Describes a pointer during an event. The engine reuses this instance, so call <see cref="Copy"/> to keep the values.</summary>
public sealed class PointerEvent
{
    SceneObject? _over;
    bool _overIsKnown;

    internal PointerEvent() { }

    /// <summary>The number of the pointer: 0 for the mouse, 1 and up for fingers. A finger has its number until it is lifted.</summary>
    public int Pointer { get; internal set; }

    public MouseButton Button { get; internal set; }
    public Vector2 Position { get; internal set; }
    public Vector2 Delta { get; internal set; }
    public Vector2 Scroll { get; internal set; }
    public Vector2 PressPosition { get; internal set; }

    /// <summary>How many seconds ago the pointer was pressed.</summary>
    public float PressTime { get; internal set; }

    /// <summary>How many quick clicks there have been in a row, for example 2 at the second click of a double click.</summary>
    public int ClickCount { get; internal set; }

    /// <summary>Whether the click had no effect, so that a quick click after it still counts. Set by the component that received it.</summary>
    public bool IsIgnored { get; set; }

    /// <summary>The camera through which the player sees the pressed object. Null for objects that are drawn without a camera.</summary>
    public Camera? Camera { get; internal set; }

    /// <summary>The front object under the pointer, or null. Can be outdated until the pointer moves.</summary>
    public SceneObject? Over
    {
        // The object is searched for only when this property is read, because a drag can have many events in a frame.
        get => (_overIsKnown ? _over : Over = App.Pointers.Top(Position)).Alive();
        set
        {
            _over = value;
            _overIsKnown = true;
        }
    }

    /// <summary>The front object under the pointer when it was pressed. An ancestor of this object may have received the event instead.</summary>
    public SceneObject? Pressed { get; set; }

    /// <summary>The object that receives the drag. Setting it passes the drag on: the old object receives the drag's end, the new one a beginning.</summary>
    public SceneObject? Dragged { get; set; }

    /// <summary>Returns a copy, which can be changed and sent to other objects without affecting the real pointer.</summary>
    public PointerEvent Copy() => (PointerEvent)MemberwiseClone();

    internal void MoveTo(Vector2 position)
    {
        Delta = position - Position;
        Position = position;
        _overIsKnown = false;
    }
}
