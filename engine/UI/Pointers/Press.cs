namespace Engine;

/// <summary>One button or finger from the moment it goes down until it is up again.</summary>
internal sealed class Press
{
    readonly List<Component> _dragEnders = [];

    public PointerEvent Event { get; } = new();

    public double Since { get; set; }

    /// <summary>Who gets the end of the press. Null when a drag took the pointer away from it.</summary>
    public SceneObject? UpTaker { get; set; }

    /// <summary>Who is clicked if the pointer is still there when it goes up. Null after any drag.</summary>
    public SceneObject? ClickTaker { get; set; }

    /// <summary>Who got the beginning of the drag that runs. It may differ from <see cref="PointerEvent.Dragged"/> until the drag is handed on.</summary>
    public SceneObject? Dragging { get; private set; }

    public bool IsDragging => Dragging != null;

    public void Start(int pointer, MouseButton button, Vector2 position, SceneObject? over, double now)
    {
        var e = Event;
        (e.Pointer, e.Button, e.PressPosition, e.Pressed, e.Scroll) = (pointer, button, position, over, default);
        e.MoveTo(position);
        e.Delta = default;
        e.PressTime = 0;
        e.Over = over;
        Since = now;
        UpTaker = Takers.Find(over, PointerKind.Up);
        ClickTaker = Takers.Find(over, PointerKind.Click);
        e.Dragged = Takers.Find(over, PointerKind.Drag | PointerKind.DragBegin | PointerKind.DragEnd);
    }

    public void BeginDrag()
    {
        ClickTaker = null;
        if (UpTaker != Event.Dragged)
            Lift();
        HandOn();
    }

    /// <summary>Gives the drag to whoever <see cref="PointerEvent.Dragged"/> names by now.</summary>
    public void HandOn()
    {
        // Handlers may name the next one while they get their beginning.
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
            Takers.Give(PointerKind.DragBegin, Event, next);
        }
    }

    public void Drag()
    {
        if (Dragging is { IsLive: true } taker)
            Takers.Give(PointerKind.Drag, Event, taker);
        HandOn();
    }

    /// <summary>Whoever got a beginning gets its end, wherever it is by now.</summary>
    public void EndDrag()
    {
        if (Dragging == null)
            return;
        Dragging = null;
        // A handler may start something that drags again, so the list is emptied first.
        var enders = _dragEnders.ToArray();
        _dragEnders.Clear();
        foreach (var component in enders)
            Takers.Give(PointerKind.DragEnd, Event, component);
    }

    /// <summary>The pressed one no longer is.</summary>
    public void Lift()
    {
        var taker = UpTaker.Alive();
        UpTaker = null;
        if (taker is { IsLive: true })
            Takers.Give(PointerKind.Up, Event, taker);
    }
}
