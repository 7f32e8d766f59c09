namespace Engine;

/// <summary>Sends the events of the mouse and of fingers to the UI, or to colliders where there is no UI.</summary>
public sealed class Pointers
{
    /// <summary>The number of the mouse. Fingers have higher numbers.</summary>
    internal const int Mouse = 0;

    readonly HitTest _hitTest = new();

    /// <summary>Empty, except during <see cref="Top"/>, which uses it for each hit test so that it needs no new list.</summary>
    readonly List<SceneObject> _found = [];

    readonly Selection _selection = new();
    readonly ClickHistory _clicks;
    readonly HoverList _hovers;
    readonly PressList _presses;

    internal Pointers()
    {
        _clicks = new(this);
        _hovers = new(this);
        _presses = new(this, _clicks);
    }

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
            _hovers.MarkOutdated();
        }
    } = true;

    /// <summary>Restricts which objects the pointers can reach. Null if there is no restriction.</summary>
    public IPointerGate? Gate
    {
        get;
        set
        {
            field = value;
            _hovers.MarkOutdated();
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

    /// <summary>Raised after an object has received a click, except for disabled controls. Used for effects that all buttons have, such as a sound.</summary>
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

    /// <summary>Returns true if a click was probably meant for another object, because it quickly follows a click on that one at the same position.</summary>
    /// <remarks>Call this only once for each click, because a quick click that is caught restarts the time limit for the next one.</remarks>
    /// <param name="receiver">The object that the click hits now.</param>
    /// <param name="position">The screen position of the click.</param>
    /// <param name="seconds">How long after a click the next one can still be meant for the first object.</param>
    public bool CatchStrayClick(SceneObject receiver, Vector2 position, float seconds = ClickTimes.Second) =>
        _clicks.CatchStrayClick(receiver, position, seconds);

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

    /// <summary>Returns false if an <see cref="IClickFilter"/> forbids clicks on an object now. A press on the object can then only begin a drag.</summary>
    public bool TakesClicks(SceneObject thing) => FindClickBlocker(thing) == null;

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

    /// <summary>Updates the presses and the objects under the pointers. Called once per frame, after the input.</summary>
    internal void Update()
    {
        Now = App.Clock.Now;
        _presses.Update();
        _hovers.Update();
    }

    /// <summary>Ends the drag and the selection of objects that are no longer live. Called in each frame, before <c>OnDestroy</c> runs.</summary>
    internal void EndLostDrags()
    {
        _presses.EndLostDrags();
        _selection.EndIfLost();
    }

    // The following methods receive the player's input in the order in which it happened. Positions are pixels from the bottom left.

    internal void Move(int pointer, Vector2 position)
    {
        _hovers.Move(pointer, position);
        _presses.Move(pointer, position);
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
        _hovers.Of(pointer).Update(over);
        var blocker = FindClickBlocker(over);
        var press = _presses.Add(pointer, button, position, over, over == null ? null : _hitTest.CameraOf(over), takesClicks: blocker == null);
        // A press beside everything ends the selection, but not if a gate has left out the objects there.
        if (blocker == null && (over != null || Gate == null))
            _selection.SelectAt(over);
        if (over != null)
            SendPress(press, over, blocker);
        else
            Ignore(null, Gate == null ? $"nothing at {position.X:0}, {position.Y:0} takes presses" : $"{Gate.GetType().Name} allows none there");
    }

    internal void Release(int pointer, MouseButton button, Vector2 position)
    {
        Move(pointer, position);
        _presses.Release(pointer, button, position);
        if (pointer != Mouse)
            _hovers.Remove(pointer);
    }

    internal void Wheel(Vector2 position, Vector2 notches)
    {
        Move(Mouse, position);
        if (!Enabled)
            return;
        var e = _hovers.Of(Mouse).Event;
        e.Scroll = notches;
        if (e.Over is { } over)
            Send(PointerKind.Scroll, e, over);
        e.Scroll = default;
    }

    /// <summary>Sends an exit event to the object under the mouse, because the mouse has left the window. Does nothing during a press.</summary>
    internal void Leave()
    {
        if (_presses.IsEmpty)
            _hovers.LeaveWindow();
    }

    /// <summary>Ends all presses and drags without a click. Called when the window loses the focus or the system takes the pointer away.</summary>
    internal void Cancel()
    {
        _presses.Cancel();
        _hovers.RemoveFingers();
    }

    /// <summary>Sends the event of a press, or explains why the press is ignored.</summary>
    /// <param name="press">The event.</param>
    /// <param name="over">The pressed object.</param>
    /// <param name="blocker">What forbids clicks on the object, or null.</param>
    void SendPress(PointerEvent press, SceneObject over, IClickFilter? blocker)
    {
        press.Dragged?.Get<IDragWatcher>()?.OnPressedBelow();
        if (blocker == null)
        {
            Send(PointerKind.Down, press, over);
            return;
        }
        blocker.OnIgnored();
        Ignore(over, $"{blocker.GetType().Name} forbids clicks on it");
    }

    /// <summary>Returns the nearest component on an object or an ancestor that forbids clicks now, or null.</summary>
    static IClickFilter? FindClickBlocker(SceneObject? pressed)
    {
        for (var at = pressed; at != null; at = at.Parent)
            for (int i = 0; i < at.ComponentItems.Count; i++)
                if (at.ComponentItems[i] is IClickFilter { TakesClicks: false } filter && at.ComponentItems[i].IsRunning)
                    return filter;
        return null;
    }
}
