namespace Engine;

/// <summary>Sends the events of the mouse and of fingers to the UI, or to colliders where there is no UI.</summary>
public sealed class Pointers
{
    readonly HitTest _hitTest = new();
    readonly List<SceneObject> _found = [];
    readonly ClickHistory _clicks;
    readonly Selection _selection = new();

    /// <summary>One entry for each pointer that is known: the mouse, and the fingers on the screen.</summary>
    readonly List<Hover> _hovers = [];

    /// <summary>The buttons and fingers that are pressed now. Event handlers can end any of them, so loops over this list run backwards.</summary>
    readonly List<Press> _presses = [];

    /// <summary>Ended presses, which are used again. So handlers must not keep a <see cref="PointerEvent"/>, only a copy.</summary>
    readonly List<Press> _spare = [];

    /// <summary>Whether a pointer may be over another object than at the last <see cref="Update"/>.</summary>
    bool _moved;

    /// <summary>Whether the mouse has left the window. Its last position then doesn't count.</summary>
    bool _mouseIsOutside;

    internal Pointers() => _clicks = new(this);

    /// <summary>Whether pointer events are sent. Setting this to false also ends a running drag.</summary>
    public bool Enabled
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (!value)
                Cancel();
            _moved = true;
        }
    } = true;

    /// <summary>Restricts which objects the pointers can reach. Null if there is no restriction.</summary>
    public IPointerGate? Gate
    {
        get;
        set
        {
            field = value;
            _moved = true;
        }
    }

    /// <summary>The time of the current input, in seconds on <see cref="Clock.Now"/>. After a slow frame, this is earlier than the time of the frame.</summary>
    public double Now { get; internal set; }

    /// <summary>The screen position of the last press, in pixels from the bottom left.</summary>
    public Vector2 LastPress { get; private set; }

    /// <summary>Why the last press had no effect, in words. Null if no reason is known or <see cref="ExplainsIgnored"/> is false.</summary>
    public string? IgnoredPress { get; private set; }

    /// <summary>Whether <see cref="Ignore"/> logs and keeps reasons. True in debug builds and in tests.</summary>
    public bool ExplainsIgnored { get; set; }
#if DEBUG
        = true;
#endif

    /// <summary>How far a pressed pointer must move until this counts as a drag, in pixels.</summary>
    public float DragThreshold { get; set; } = 10;

    /// <summary>The selected object, such as the input field in which the player types. Null if nothing is selected.</summary>
    /// <remarks>A press selects the object if it has an <see cref="ISelectable"/>. A press elsewhere ends the selection.</remarks>
    public SceneObject? Selected
    {
        get => _selection.Current;
        set => _selection.Current = value;
    }

    /// <summary>Raised when an object has received a click, except for disabled controls. Used for effects that all buttons have, such as a sound.</summary>
    public Signal<SceneObject> Clicked { get; } = new();

    /// <summary>Raised at each press with its screen position, even if no object receives the press.</summary>
    public Signal<Vector2> Pressed { get; } = new();

    /// <summary>Returns whether an object or one of its descendants is selected.</summary>
    public bool IsSelected(SceneObject thing) => Selected is { } selected && (selected == thing || selected.IsBelow(thing));

    /// <summary>Fills a list with all objects at a screen position that receive pointers, the front one first.</summary>
    public void Find(Vector2 screenPoint, List<SceneObject> found) => _hitTest.Find(screenPoint, found);

    /// <summary>Sends an event to an object, or to its nearest ancestor that receives this kind. Returns false if no object receives the event.</summary>
    public bool Send(PointerKind kind, PointerEvent e, SceneObject target) =>
        PointerReceivers.Find(target, kind) is { } receiver && PointerReceivers.Send(kind, e, receiver);

    /// <summary>Returns whether two screen positions are close enough for a double click. Fingers never hit exactly the same position twice.</summary>
    public bool AreNear(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 4 * DragThreshold;

    /// <summary>Returns whether a click at this moment would be the second one of a double click.</summary>
    /// <param name="first">The time of the first click, in seconds on <see cref="Clock.Now"/>.</param>
    public bool IsSecondClick(double first) => Now - first < ClickTimes.Second;

    /// <summary>Returns whether a click was probably meant for another object, because it quickly follows a click on that one at the same position.</summary>
    /// <remarks>Call this only once for each click, because a quick click restarts the time limit.</remarks>
    /// <param name="receiver">The object that the click hits now.</param>
    /// <param name="position">The screen position of the click.</param>
    /// <param name="seconds">How long after a click the next one can still be meant for the first object.</param>
    public bool IsMeantForAnother(SceneObject receiver, Vector2 position, float seconds = ClickTimes.Second) =>
        _clicks.IsMeantForAnother(receiver, position, seconds);

    /// <summary>Returns whether a click quickly follows another one on the same object, so that it would do the same thing again.</summary>
    internal bool IsRepeated(SceneObject receiver) => _clicks.IsRepeated(receiver);

    /// <summary>Logs why a press has no effect, and keeps the reason until the next press, if <see cref="ExplainsIgnored"/> is true.</summary>
    /// <param name="pressed">The object that ignores the press, or null if the press reaches none.</param>
    /// <param name="reason">The reason as a clause, such as "the button is disabled".</param>
    public void Ignore(SceneObject? pressed, string reason)
    {
        if (!ExplainsIgnored)
            return;
        string text = $"A press on {pressed?.Name ?? "the screen"} was ignored: {reason}.";
        // A press and its click are often ignored for the same reason, which is logged only once.
        if (text == IgnoredPress)
            return;
        IgnoredPress = text;
        Log.Info(text);
    }

    /// <summary>Returns whether the player can click an object now. If not, a press on the object can only begin a drag.</summary>
    public bool TakesClicks(SceneObject thing) => FindClosed(thing) == null;

    /// <summary>Returns the front object at a screen position, or the one that the <see cref="Gate"/> chooses there. Null for none.</summary>
    internal SceneObject? Top(Vector2 point)
    {
        _hitTest.Find(point, _found);
        SceneObject? top = null;
        if (_found.Count > 0)
            top = Gate == null ? _found[0] : Gate.Choose(_found);
        _found.Clear();
        return top;
    }

    /// <summary>Updates which object is under each pointer, because objects can move under a resting pointer. Called once per frame, after the input.</summary>
    internal void Update()
    {
        Now = App.Clock.Now;
        foreach (var press in new Backwards<Press>(_presses))
        {
            press.Event.PressTime = (float)(Now - press.Since);
            if (press.IsDragging)
                press.PassOn();
        }
        if (!_moved && !AppHost.Current.Layout.Canvases.Changed)
            return;
        _moved = false;
        for (int i = 0; i < _hovers.Count; i++)
            UpdateHover(_hovers[i]);
    }

    /// <summary>Ends the drag and the selection of objects that are no longer live. Called in each frame, before <c>OnDestroy</c> runs.</summary>
    internal void EndLostDrags()
    {
        foreach (var press in new Backwards<Press>(_presses))
            if (press.Dragging is { IsLive: false })
            {
                press.Event.Dragged = null;
                press.EndDrag();
            }
        _selection.EndIfLost();
    }

    // The following methods receive the player's input in the order in which it happened. Pointer 0 is the mouse, the others are fingers.
    // Positions are pixels from the bottom left.

    internal void Move(int pointer, Vector2 position)
    {
        HoverOf(pointer).Event.MoveTo(position);
        _moved = true;
        if (pointer == 0)
            _mouseIsOutside = false;
        foreach (var press in new Backwards<Press>(_presses))
        {
            if (press.Event.Pointer != pointer)
                continue;
            press.Event.PressTime = (float)(Now - press.Since);
            if (press.Event.Position == position)
                continue;
            press.Event.MoveTo(position);
            bool isFar = Vector2.Distance(position, press.Event.PressPosition) > DragThreshold;
            if (isFar && !press.IsDragging && press.Event.Dragged != null)
                press.BeginDrag();
            if (press.IsDragging)
                press.Drag();
        }
    }

    internal void Press(int pointer, MouseButton button, Vector2 position)
    {
        Move(pointer, position);
        if (!Enabled)
            return;
        LastPress = position;
        IgnoredPress = null;
        Pressed.Raise(position);
        var over = Top(position);
        // The pointer may have jumped to this position since the last event. The object then receives an enter event before the press.
        HoverOf(pointer).Update(over);
        var closed = FindClosed(over);
        var press = AddPress(pointer, button, position, over, takesClicks: closed == null);
        // A press beside everything ends the selection, but not if a gate has left out the objects there.
        if (closed == null && (over != null || Gate == null))
            _selection.SelectAt(over);
        if (over != null)
            Deliver(press.Event, over, closed);
        else if (Gate != null)
            Ignore(null, $"{Gate.GetType().Name} allows none there");
    }

    internal void Release(int pointer, MouseButton button, Vector2 position)
    {
        Move(pointer, position);
        if (_presses.Find(press => press.Event.Pointer == pointer && press.Event.Button == button) is { } released)
            End(released, clickPosition: position);
        if (pointer > 0)
            Forget(pointer);
    }

    internal void Wheel(Vector2 position, Vector2 notches)
    {
        Move(0, position);
        if (!Enabled)
            return;
        var e = HoverOf(0).Event;
        e.Scroll = notches;
        if (e.Over is { } over)
            Send(PointerKind.Scroll, e, over);
        e.Scroll = default;
    }

    /// <summary>Sends an exit event to the object under the mouse, because the mouse has left the window. Does nothing during a press.</summary>
    internal void Leave()
    {
        if (_presses.Count > 0)
            return;
        _mouseIsOutside = true;
        HoverOf(0).Update(null);
    }

    /// <summary>Ends all presses and drags without a click. Called when the window loses the focus or the system takes the pointer away.</summary>
    internal void Cancel()
    {
        while (_presses.Count > 0)
            End(_presses[^1], clickPosition: null);
        // The exit events of a finger can make others end, too.
        foreach (var hover in new Backwards<Hover>(_hovers))
            if (hover.Event.Pointer > 0)
                Forget(hover.Event.Pointer);
    }

    Press AddPress(int pointer, MouseButton button, Vector2 position, SceneObject? over, bool takesClicks)
    {
        var press = _spare.Count > 0 ? _spare[^1] : new();
        _spare.Remove(press);
        press.Start(pointer, button, position, over, Now);
        if (!takesClicks)
        {
            press.UpReceiver = null;
            press.ClickReceiver = null;
        }
        press.Event.Camera = over == null ? null : _hitTest.CameraOf(over);
        press.Event.ClickCount = _clicks.AddPress(press.ClickReceiver, position);
        _presses.Add(press);
        return press;
    }

    /// <summary>Sends the event of a press, or explains why the press is ignored.</summary>
    /// <param name="press">The event.</param>
    /// <param name="over">The pressed object.</param>
    /// <param name="closed">What forbids clicks on the object, or null.</param>
    void Deliver(PointerEvent press, SceneObject over, IClickFilter? closed)
    {
        press.Dragged?.Get<IDragWatcher>()?.OnPressedBelow();
        if (closed == null)
        {
            Send(PointerKind.Down, press, over);
            return;
        }
        closed.OnIgnored();
        Ignore(over, $"{closed.GetType().Name} forbids clicks on it");
    }

    /// <summary>Ends a press and its drag.</summary>
    /// <param name="press">The press.</param>
    /// <param name="clickPosition">Where the pointer was released, which is a click if it is still over the same object. Null if this can't be a click.</param>
    void End(Press press, Vector2? clickPosition)
    {
        _presses.Remove(press);
        press.Lift();
        if (clickPosition is { } position
            && press.ClickReceiver.Alive() is { IsLive: true } receiver && PointerReceivers.Find(press.Event.Over, PointerKind.Click) == receiver)
            Click(press.Event, receiver, position);
        press.EndDrag();
        _spare.Add(press);
    }

    void Click(PointerEvent e, SceneObject receiver, Vector2 position)
    {
        // Checked before the click, which may disable the control.
        bool canUse = receiver.Get<Control>() is not { CanUse: false };
        e.IsIgnored = false;
        bool wasReceived = PointerReceivers.Send(PointerKind.Click, e, receiver);
        if (!wasReceived || !canUse)
            return;
        if (!e.IsIgnored)
            _clicks.AddAnswered(receiver, position);
        Clicked.Raise(receiver);
    }

    Hover HoverOf(int pointer)
    {
        for (int i = 0; i < _hovers.Count; i++)
            if (_hovers[i].Event.Pointer == pointer)
                return _hovers[i];
        _hovers.Add(new(pointer));
        return _hovers[^1];
    }

    /// <summary>Updates which object is under a pointer.</summary>
    void UpdateHover(Hover hover)
    {
        bool isOutside = hover.Event.Pointer == 0 && _mouseIsOutside;
        hover.Update(Enabled && !isOutside ? Top(hover.Event.Position) : null);
    }

    /// <summary>Removes a finger that was lifted. The object that it was over receives an exit event.</summary>
    void Forget(int finger)
    {
        var hover = HoverOf(finger);
        _hovers.Remove(hover);
        hover.Update(null);
    }

    /// <summary>Returns the nearest component on an object or an ancestor that forbids clicks now, or null.</summary>
    static IClickFilter? FindClosed(SceneObject? pressed)
    {
        for (var at = pressed; at != null; at = at.Parent)
            for (int i = 0; i < at.ComponentItems.Count; i++)
                if (at.ComponentItems[i] is IClickFilter { TakesClicks: false } filter && at.ComponentItems[i].IsRunning)
                    return filter;
        return null;
    }
}
