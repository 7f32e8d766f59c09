namespace Engine;

/// <summary>A mouse button or a finger, from its press to its release.</summary>
/// <remarks>
/// The events come in this order: down, up, click. If the pointer is dragged: down, drag begin, drag, up, drag end. If the drag begins on another object
/// than the pressed one, the pressed one receives its up event first.
/// </remarks>
internal sealed class Press
{
    readonly List<Component> _dragEnders = [];

    public PointerEvent Event { get; } = new();

    /// <summary>The time of the press, in seconds on <see cref="Clock.Now"/>.</summary>
    public double Since { get; set; }

    /// <summary>The object that receives the release. Null if a drag has begun on another object.</summary>
    public SceneObject? UpReceiver { get; set; }

    /// <summary>The object that receives a click if the pointer is still over it at the release. Null after a drag.</summary>
    public SceneObject? ClickReceiver { get; set; }

    /// <summary>The object that receives the current drag. If a handler changes <see cref="PointerEvent.Dragged"/>, <see cref="PassOn"/> updates it.</summary>
    public SceneObject? Dragging { get; private set; }

    public bool IsDragging => Dragging != null;

    /// <summary>Begins a new press with this instance. Its previous drag must have ended.</summary>
    public void Start(int pointer, MouseButton button, Vector2 position, SceneObject? over, double now)
    {
        var e = Event;
        e.Pointer = pointer;
        e.Button = button;
        e.PressPosition = position;
        e.Pressed = over;
        e.Scroll = default;
        e.MoveTo(position);
        e.Delta = default;
        e.PressTime = 0;
        e.Over = over;
        Since = now;
        UpReceiver = PointerReceivers.Find(over, PointerKind.Up);
        ClickReceiver = PointerReceivers.Find(over, PointerKind.Click);
        e.Dragged = PointerReceivers.Find(over, PointerKind.Drag | PointerKind.DragBegin | PointerKind.DragEnd);
    }

    public void BeginDrag()
    {
        ClickReceiver = null;
        if (UpReceiver != Event.Dragged)
            Lift();
        PassOn();
    }

    /// <summary>Passes the drag on if <see cref="PointerEvent.Dragged"/> was changed: the old object receives the drag's end, the new one its start.</summary>
    public void PassOn()
    {
        // The new object's handler for the start of the drag may set Dragged again, so this needs a loop. The limit prevents an endless one.
        for (int changes = 0; Dragging != Event.Dragged && changes < 8; changes++)
        {
            EndDrag();
            if (Event.Dragged.Alive() is not { IsLive: true } next)
            {
                Event.Dragged = null;
                return;
            }
            Dragging = next;
            foreach (var component in next.Components)
                if (component is IPointerDragEnd && component.IsRunning)
                    _dragEnders.Add(component);
            PointerReceivers.Send(PointerKind.DragBegin, Event, next);
        }
    }

    /// <summary>Called for each movement of the pointer during a drag.</summary>
    public void Drag()
    {
        if (Dragging is { IsLive: true } receiver)
            PointerReceivers.Send(PointerKind.Drag, Event, receiver);
        PassOn();
    }

    /// <summary>Ends the drag. Components that have received its beginning always receive its end, even if they were destroyed in the meantime.</summary>
    public void EndDrag()
    {
        if (Dragging == null)
            return;
        Dragging = null;
        // Cleared first, because a handler may begin another drag.
        var enders = _dragEnders.ToArray();
        _dragEnders.Clear();
        foreach (var component in enders)
            PointerReceivers.Send(PointerKind.DragEnd, Event, component);
    }

    /// <summary>Sends the release event to the object that was pressed.</summary>
    public void Lift()
    {
        var receiver = UpReceiver.Alive();
        UpReceiver = null;
        if (receiver is { IsLive: true })
            PointerReceivers.Send(PointerKind.Up, Event, receiver);
    }
}
