namespace Engine;

/// <summary>The mouse buttons and fingers that are pressed now. Sends their drags, releases and clicks.</summary>
/// <remarks>Event handlers can end any press, so loops over the list run backwards.</remarks>
internal sealed class PressList(Pointers pointers, ClickHistory clicks)
{
    readonly List<Press> _presses = [];

    /// <summary>Ended presses, which are used again. So handlers must not keep a <see cref="PointerEvent"/>, only a copy.</summary>
    readonly List<Press> _spare = [];

    public bool IsEmpty => _presses.Count == 0;

    /// <summary>Begins a press and returns its event, which the caller sends.</summary>
    /// <param name="pointer">The number of the pointer.</param>
    /// <param name="button">The mouse button.</param>
    /// <param name="position">The screen position.</param>
    /// <param name="over">The front object at this position, or null.</param>
    /// <param name="camera">The camera through which the player sees the object, or null.</param>
    /// <param name="takesClicks">Whether the object can be clicked now. If not, the press can only begin a drag.</param>
    public PointerEvent Add(int pointer, MouseButton button, Vector2 position, SceneObject? over, Camera? camera, bool takesClicks)
    {
        var press = _spare.Count > 0 ? _spare[^1] : new();
        _spare.Remove(press);
        press.Start(pointer, button, position, over, pointers.Now);
        if (!takesClicks)
        {
            press.UpReceiver = null;
            press.ClickReceiver = null;
        }
        press.Event.Camera = camera;
        press.Event.ClickCount = clicks.AddPress(press.ClickReceiver, position);
        _presses.Add(press);
        return press.Event;
    }

    /// <summary>Moves all presses of a pointer. A press that has moved far enough becomes a drag.</summary>
    public void Move(int pointer, Vector2 position)
    {
        foreach (var press in new Backwards<Press>(_presses))
        {
            if (press.Event.Pointer != pointer)
                continue;
            UpdateTime(press);
            if (press.Event.Position == position)
                continue;
            press.Event.MoveTo(position);
            bool isFar = Vector2.Distance(position, press.Event.PressPosition) > pointers.DragThreshold;
            if (isFar && !press.IsDragging && press.Event.Dragged != null)
                press.BeginDrag();
            if (press.IsDragging)
                press.Drag();
        }
    }

    /// <summary>Updates the times of all presses, and passes on drags whose receiver was changed. Called once per frame.</summary>
    public void Update()
    {
        foreach (var press in new Backwards<Press>(_presses))
        {
            UpdateTime(press);
            if (press.IsDragging)
                press.PassOn();
        }
    }

    /// <summary>Ends the drags of objects that are no longer live.</summary>
    public void EndLostDrags()
    {
        foreach (var press in new Backwards<Press>(_presses))
            if (press.Dragging is { IsLive: false })
            {
                press.Event.Dragged = null;
                press.EndDrag();
            }
    }

    /// <summary>Ends a press. This is a click if the pointer is still over the object that was pressed.</summary>
    public void Release(int pointer, MouseButton button, Vector2 position)
    {
        if (_presses.Find(press => press.Event.Pointer == pointer && press.Event.Button == button) is not { } released)
            return;
        Lift(released);
        if (FindClicked(released) is { } clicked)
            Click(released.Event, clicked, position);
        Finish(released);
    }

    /// <summary>Ends all presses without a click.</summary>
    public void Cancel()
    {
        while (_presses.Count > 0)
        {
            var press = _presses[^1];
            Lift(press);
            Finish(press);
        }
    }

    void UpdateTime(Press press) => press.Event.PressTime = (float)(pointers.Now - press.Since);

    // A press ends in the order that is documented at Press: the up event, then the click, and last the end of the drag.

    void Lift(Press press)
    {
        // Removed first, so that a handler that cancels all presses doesn't end this one again.
        _presses.Remove(press);
        press.Lift();
    }

    void Finish(Press press)
    {
        press.EndDrag();
        _spare.Add(press);
    }

    /// <summary>Returns the object that a released press has clicked, or null if it wasn't a click.</summary>
    static SceneObject? FindClicked(Press press) =>
        press.ClickReceiver.Alive() is { IsLive: true } receiver && PointerReceivers.Find(press.Event.Over, PointerKind.Click) == receiver ? receiver : null;

    void Click(PointerEvent e, SceneObject receiver, Vector2 position)
    {
        // Checked before the click, which may disable the control.
        bool canUse = receiver.Get<Control>() is not { CanUse: false };
        e.IsIgnored = false;
        bool wasAllowed = PointerReceivers.Send(PointerKind.Click, e, receiver);
        if (!wasAllowed || !canUse)
            return;
        if (!e.IsIgnored)
            clicks.AddAnswered(receiver, position);
        pointers.Clicked.Raise(receiver);
    }
}
