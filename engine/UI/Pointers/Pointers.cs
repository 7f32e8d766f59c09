namespace Engine;

/// <summary>Sends pointers to the UI and, where none lies above, to colliders.</summary>
public sealed class Pointers
{
    /// <summary>Seconds in which the second click of two may still come.</summary>
    public const float SecondClickTime = .5f;

    /// <summary>The same for clicks that are counted, and for a hand that goes on clicking.</summary>
    const double DoubleClickTime = .3;

    readonly HitTest _hitTest = new();
    readonly List<SceneObject> _found = [];
    readonly List<Hover> _hovers = [];
    readonly List<Press> _presses = [], _spare = [];

    bool _moved, _mouseIsOutside;
    SceneObject? _selected, _lastClicked;
    Vector2 _lastClickPlace;
    double _lastClickAt;
    int _clickCount;

    /// <summary>The last click that something was done with.</summary>
    (SceneObject? By, double Time, Vector2 Place) _answered = (null, double.NegativeInfinity, default);

    internal Pointers() { }

    /// <summary>False: nothing gets pointer events. A running drag ends.</summary>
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

    /// <summary>Decides what the pointers meet, while there is one.</summary>
    public IPointerGate? Gate
    {
        get;
        set
        {
            field = value;
            _moved = true;
        }
    }

    /// <summary>When the input happened that is being handed on, on <see cref="Clock.Now"/>; otherwise when the frame began. A slow frame hands on what took place over a while.</summary>
    public double Now { get; internal set; }

    /// <summary>Where the last press was, or is that is being handed on. In pixels.</summary>
    public Vector2 LastPress { get; private set; }

    /// <summary>In pixels.</summary>
    public float DragThreshold { get; set; } = 10;

    public SceneObject? Selected
    {
        get => _selected.Alive();
        set
        {
            if (_selected == value)
                return;
            var before = _selected.Alive();
            _selected = value;
            TellSelected(before, false);
            // The handler may have selected something else again.
            if (_selected == value)
                TellSelected(value, true);
        }
    }

    /// <summary>It, or something below it, is selected.</summary>
    public bool IsSelected(SceneObject thing) => Selected is { } selected && (selected == thing || selected.IsBelow(thing));

    /// <summary>All objects under a point that take pointers, front to back.</summary>
    public void Find(Vector2 screenPoint, List<SceneObject> found) => _hitTest.Find(screenPoint, found);

    /// <summary>Hands an event to the nearest taker from the target upwards. False when there is none.</summary>
    public bool Send(PointerKind kind, PointerEvent e, SceneObject target) => Takers.Find(target, kind) is { } taker && Takers.Give(kind, e, taker);

    /// <summary>An object has taken a click, and isn't a control that can't be used: for what goes with every button, such as a sound.</summary>
    public Signal<SceneObject> Clicked { get; } = new();

    /// <summary>A press has come, whoever takes it. Where, in pixels.</summary>
    public Signal<Vector2> Pressed { get; } = new();

    /// <summary>The click goes on with quick ones that began on something else, and what it meets has only come to light through them.</summary>
    /// <param name="taker">What it meets.</param>
    /// <param name="place">Of the click.</param>
    /// <param name="seconds">So long after the last one.</param>
    public bool IsMeantForAnother(SceneObject taker, Vector2 place, float seconds = SecondClickTime)
    {
        double since = Now - _answered.Time;
        if (_answered.By == taker || since >= seconds || !IsSamePlace(place, _answered.Place))
            return false;
        // A hand that clicks slowly gets an answer in the end.
        if (since < DoubleClickTime)
            _answered.Time = Now;
        return true;
    }

    /// <summary>The click does again what the last one has done. Whoever has clicked something else in between means it.</summary>
    internal bool IsRepeated(SceneObject taker) => _answered.By == taker && Now - _answered.Time < SecondClickTime;

    /// <summary>A press on it can do more by now than begin a drag.</summary>
    public bool TakesClicks(SceneObject thing) => FindClosed(thing) == null;

    internal SceneObject? Top(Vector2 point)
    {
        _hitTest.Find(point, _found);
        var top = _found.Count == 0 ? null : Gate != null ? Gate.Choose(_found) : _found[0];
        _found.Clear();
        return top;
    }

    // Input, in the order in which it happened. Pointer 0 is the mouse; points are pixels from the bottom left.

    /// <summary>Once a frame, after the input: things may have moved under a still pointer, or gone while they were pressed.</summary>
    internal void Update()
    {
        Now = App.Clock.Now;
        for (int i = _presses.Count - 1; i >= 0 && i < _presses.Count; i--)
        {
            var press = _presses[i];
            press.Event.PressTime = (float)(Now - press.Since);
            if (press.IsDragging)
                press.HandOn();
        }
        if (!_moved && !AppHost.Current.Layout.Canvases.Changed)
            return;
        _moved = false;
        for (int i = 0; i < _hovers.Count; i++)
            Look(_hovers[i]);
    }

    /// <summary>Late in the frame, before the destroy hooks: whoever is gone gets the end of its drag while it still stands.</summary>
    internal void EndLostDrags()
    {
        for (int i = _presses.Count - 1; i >= 0 && i < _presses.Count; i--)
            if (_presses[i].Dragging is { IsLive: false })
            {
                _presses[i].Event.Dragged = null;
                _presses[i].EndDrag();
            }
        if (_selected is { IsLive: false } gone)
        {
            _selected = null;
            TellSelected(gone, false);
        }
    }

    internal void Move(int pointer, Vector2 position)
    {
        HoverOf(pointer).Event.MoveTo(position);
        _moved = true;
        if (pointer == 0)
            _mouseIsOutside = false;
        for (int i = _presses.Count - 1; i >= 0 && i < _presses.Count; i--)
        {
            var press = _presses[i];
            if (press.Event.Pointer != pointer)
                continue;
            press.Event.PressTime = (float)(Now - press.Since);
            if (press.Event.Position == position)
                continue;
            press.Event.MoveTo(position);
            if (!press.IsDragging && press.Event.Dragged != null && Vector2.Distance(position, press.Event.PressPosition) > DragThreshold)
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
        Pressed.Raise(position);
        var over = Top(position);
        // A fast click after a jump of the pointer still finds its button hovered.
        HoverOf(pointer).Update(over);
        var press = _spare.Count > 0 ? _spare[^1] : new();
        _spare.Remove(press);
        press.Start(pointer, button, position, over, Now);
        var closed = FindClosed(over);
        if (closed != null)
            press.UpTaker = press.ClickTaker = null;
        press.Event.Camera = over == null ? null : _hitTest.CameraOf(over);
        press.Event.ClickCount = CountClick(press.ClickTaker, position);
        _presses.Add(press);
        if (closed == null && (over != null || Gate == null))
            Selected = SelectableAbove(over);
        if (over == null)
            return;
        press.Event.Dragged?.Get<IDragWatcher>()?.OnPressedBelow();
        if (closed == null)
            Send(PointerKind.Down, press.Event, over);
        else
            closed.OnIgnored();
    }

    internal void Release(int pointer, MouseButton button, Vector2 position)
    {
        Move(pointer, position);
        int index = _presses.FindIndex(press => press.Event.Pointer == pointer && press.Event.Button == button);
        if (index >= 0)
        {
            var press = _presses[index];
            _presses.RemoveAt(index);
            press.Lift();
            if (press.ClickTaker.Alive() is { IsLive: true } taker && Takers.Find(press.Event.Over, PointerKind.Click) == taker)
            {
                // The click itself may switch it off.
                bool counts = taker.Get<Control>() is not { CanUse: false };
                press.Event.IsIgnored = false;
                if (Takers.Give(PointerKind.Click, press.Event, taker) && counts)
                {
                    if (!press.Event.IsIgnored)
                        _answered = (taker, Now, position);
                    Clicked.Raise(taker);
                }
            }
            press.EndDrag();
            _spare.Add(press);
        }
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

    /// <summary>The mouse left the window. While it is pressed it still counts.</summary>
    internal void Leave()
    {
        if (_presses.Count > 0)
            return;
        _mouseIsOutside = true;
        HoverOf(0).Update(null);
    }

    /// <summary>The window lost the focus, or the system took the pointer away: drags end, and nothing is clicked.</summary>
    internal void Cancel()
    {
        while (_presses.Count > 0)
        {
            var press = _presses[^1];
            _presses.RemoveAt(_presses.Count - 1);
            press.Lift();
            press.EndDrag();
            _spare.Add(press);
        }
        for (int i = _hovers.Count - 1; i >= 0; i--)
            if (_hovers[i].Event.Pointer > 0)
                Forget(_hovers[i].Event.Pointer);
    }

    Hover HoverOf(int pointer)
    {
        for (int i = 0; i < _hovers.Count; i++)
            if (_hovers[i].Event.Pointer == pointer)
                return _hovers[i];
        _hovers.Add(new(pointer));
        return _hovers[^1];
    }

    void Look(Hover hover) => hover.Update(Enabled && !(hover.Event.Pointer == 0 && _mouseIsOutside) ? Top(hover.Event.Position) : null);

    /// <summary>A lifted finger is nowhere.</summary>
    void Forget(int finger)
    {
        var hover = HoverOf(finger);
        _hovers.Remove(hover);
        hover.Update(null);
    }

    int CountClick(SceneObject? taker, Vector2 place)
    {
        // Fingers don't meet the same spot twice, but two ends of a text field are two places.
        bool isNext = taker != null && taker == _lastClicked && Now - _lastClickAt < DoubleClickTime && IsSamePlace(place, _lastClickPlace);
        _clickCount = isNext ? _clickCount + 1 : 1;
        (_lastClicked, _lastClickAt, _lastClickPlace) = (taker, Now, place);
        return _clickCount;
    }

    /// <summary>As near as the clicks of a double click. Fingers don't meet the same spot twice.</summary>
    public bool IsSamePlace(Vector2 a, Vector2 b) => Vector2.Distance(a, b) < 4 * DragThreshold;

    static IClickFilter? FindClosed(SceneObject? pressed)
    {
        for (var at = pressed; at != null; at = at.Parent)
            for (int i = 0; i < at.ComponentItems.Count; i++)
                if (at.ComponentItems[i] is IClickFilter { TakesClicks: false } filter && at.ComponentItems[i].IsRunning)
                    return filter;
        return null;
    }

    static SceneObject? SelectableAbove(SceneObject? over)
    {
        for (var at = over; at != null; at = at.Parent)
            if (at.Get<ISelectable>() is Component { IsRunning: true })
                return at;
        return null;
    }

    static void TellSelected(SceneObject? thing, bool selected)
    {
        for (int i = 0; i < thing?.ComponentItems.Count; i++)
            if (thing.ComponentItems[i] is ISelectable selectable)
                Guard.Run(() => selectable.OnSelected(selected), thing.ComponentItems[i]);
    }
}
