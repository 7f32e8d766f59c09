namespace Engine;

/// <summary>Scrolls its content and clips it to its own rectangle. Derived classes can override the pointer methods to use some drags differently.</summary>
public class ScrollView : Control, IPointerDragBegin, IPointerDrag, IPointerDragEnd, IPointerScroll, IArranger, IMask, IDragWatcher
{
    /// <summary>Moves the content. Its offset is the distance from the top left end of the content to the visible part, in UI units, y downwards.</summary>
    readonly ScrollMotion _motion = new();

    Vector2 _contentSize;

    /// <summary>While the player drags the content: where in this view the press was, and the scroll offset at that time. Otherwise null.</summary>
    (Vector2 Point, Vector2 Offset)? _grab;

    /// <summary>The <see cref="Value"/> to which the next layout scrolls, or null.</summary>
    Vector2? _pendingValue = new(0, 1);

    /// <summary>The last value for which <see cref="Changed"/> was called.</summary>
    Vector2 _reportedValue = new(0, 1);

    /// <summary>The rectangle that is scrolled. Setting it adds its object as a child.</summary>
    public UIRect? Content
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            if (value != null)
                Object.AddChild(value.Object);
            Rect.Changed(Dirty.Layout);
        }
    }

    public bool Horizontal { get; set => SetAxis(ref field, value); }
    public bool Vertical { get; set => SetAxis(ref field, value); }

    /// <summary>Whether the content can be dragged past its end and then springs back.</summary>
    public bool Elastic { get; set; } = true;

    public bool Inertia { get; set; } = true;

    /// <summary>The scroll position: (0, 0) shows the bottom left end of the content, (1, 1) the top right end.</summary>
    public Vector2 Value
    {
        get
        {
            if (_pendingValue is { } pending)
                return pending;
            var range = Range;
            return new(range.X > 0 ? _motion.Offset.X / range.X : 0, range.Y > 0 ? 1 - _motion.Offset.Y / range.Y : 1);
        }
        set
        {
            _motion.Stop();
            // The next layout scrolls to the position, because the size of the content may not be known before.
            _pendingValue = value;
            Rect.Changed(Dirty.Layout);
        }
    }

    /// <summary>Called with the new <see cref="Value"/> when it has changed.</summary>
    public Action<Vector2>? Changed { get; set; }

    /// <summary>Scrolls until the child is in the middle, or as close as possible. Also works for children that were only just added.</summary>
    /// <param name="child">A descendant of the content.</param>
    /// <param name="seconds">The duration of the animation. 0 jumps to the child.</param>
    /// <returns>The animation. Drags don't end it.</returns>
    public Tween ScrollTo(UIRect child, float seconds = .3f)
    {
        // Determined in the first step, when the layout of new children is known.
        (Vector2 From, Vector2 To)? way = null;
        return this.Animate(0, 1, seconds, progress =>
        {
            if (way == null)
            {
                Rect.LayoutNow();
                way = (_motion.Offset, OffsetFor(child));
                _motion.Stop();
            }
            MoveTo(Vector2.Lerp(way.Value.From, way.Value.To, progress));
        });
    }

    public virtual void OnPointerDragBegin(PointerEvent e)
    {
        var offset = e.Position - e.PressPosition;
        bool isMine = MathF.Abs(offset.X) > MathF.Abs(offset.Y) ? Horizontal : Vertical;
        // If this view can't scroll in the direction of the drag, a scroll view around it gets the drag.
        if (!isMine && PointerReceivers.Find(Object.Parent, PointerKind.Drag) is { } outer)
        {
            e.Dragged = outer;
            return;
        }
        Grab(e);
    }

    /// <summary>Makes the content follow the pointer until the drag ends. Call this when a drag turns out to be meant for scrolling.</summary>
    protected void Grab(PointerEvent e)
    {
        bool canGrab = Rect.FromScreen(e.PressPosition, out var point) && CanUse;
        _grab = canGrab ? (point, _motion.Offset) : null;
        _motion.Stop();
    }

    public virtual void OnPointerDrag(PointerEvent e)
    {
        if (_grab is not { } grab || !Rect.FromScreen(e.Position, out var point))
            return;
        var wanted = grab.Offset + OnAxes(new(grab.Point.X - point.X, point.Y - grab.Point.Y));
        var inside = Vector2.Clamp(wanted, Vector2.Zero, Range);
        MoveTo(Elastic ? inside + ScrollMotion.LimitOverscroll(wanted - inside, Rect.Local.Size) : inside);
        _motion.Track(App.Pointers.Now);
    }

    public virtual void OnPointerDragEnd(PointerEvent e)
    {
        if (_grab == null)
            return;
        _grab = null;
        if (!Inertia || _motion.RestedSince(App.Pointers.Now))
            _motion.Stop();
        // Also for content that doesn't roll on, because it must spring back if it was dragged past its end.
        StartMoving();
    }

    public virtual void OnPointerScroll(PointerEvent e)
    {
        if (!CanUse)
            return;
        // A vertical mouse wheel also scrolls a view that can only scroll horizontally.
        var notches = Vertical ? new Vector2(e.Scroll.X, -e.Scroll.Y) : new(e.Scroll.X - e.Scroll.Y, 0);
        _motion.Turn(OnAxes(notches), Range);
        StartMoving();
    }

    /// <summary>Moves the content for one frame if it rolls after a drag, springs back or follows the mouse wheel. Returns false when it has stopped.</summary>
    internal bool Move(float seconds)
    {
        if (_grab != null || !IsRunning)
            return false;
        var before = _motion.Offset;
        bool goesOn = _motion.Step(seconds, Range, Elastic);
        if (_motion.Offset != before)
            PlaceContent();
        return goesOn;
    }

    bool IMask.HasShape => false;
    float IMask.Softness => 0;

    bool IArranger.FitsWidth => false;
    bool IArranger.FitsHeight => false;

    bool IArranger.Arranges(UIRect child) => child == Content;

    NeededLength IArranger.Width()
    {
        var needs = Content?.WidthNeeds() ?? default;
        return Horizontal ? needs with { Min = 0 } : needs;
    }

    NeededLength IArranger.Height(float width)
    {
        var needs = Content?.HeightNeeds(ContentWidth(width)) ?? default;
        return Vertical ? needs with { Min = 0 } : needs;
    }

    void IArranger.Arrange(Vector2 size)
    {
        if (Content is not { Object.Active: true } content)
            return;
        // The size of the content is computed first, because the range of the offset depends on it.
        float width = ContentWidth(size.X);
        float height = content.HeightWithin(width, Vertical ? MathF.Max(size.Y, content.HeightNeeds(width).Preferred) : size.Y);
        _contentSize = new(width, height);
        var range = Range;
        if (_pendingValue is { } pending)
        {
            _pendingValue = null;
            _motion.Offset = new(pending.X * range.X, (1 - pending.Y) * range.Y);
        }
        if (_grab == null && !_motion.IsMoving)
            _motion.Offset = Vector2.Clamp(_motion.Offset, Vector2.Zero, range);
        PlaceContent();
    }

    void IDragWatcher.OnPressedBelow() => _motion.Stop();

    internal override void Enter()
    {
        Rect.Arranger = this;
        base.Enter();
    }

    internal override void Leave()
    {
        base.Leave();
        Rect.Arranger = null;
        _motion.Stop();
        _grab = null;
    }

    /// <summary>The largest scroll offset on each axis, in UI units. 0 if the whole content is visible.</summary>
    Vector2 Range => Vector2.Max(Vector2.Zero, OnAxes(_contentSize - Rect.Local.Size));

    float ContentWidth(float view) => Content is { } content ? content.WidthWithin(Horizontal ? MathF.Max(view, content.WidthNeeds().Preferred) : view) : 0;

    /// <summary>Returns the part of an offset along the axes on which the view scrolls.</summary>
    Vector2 OnAxes(Vector2 offset) => new(Horizontal ? offset.X : 0, Vertical ? offset.Y : 0);

    void MoveTo(Vector2 offset)
    {
        if (offset == _motion.Offset)
            return;
        _motion.Offset = offset;
        PlaceContent();
    }

    /// <summary>Moves the content to the current offset, and reports the new value.</summary>
    void PlaceContent()
    {
        var view = Rect.Local;
        var offset = _motion.Offset;
        Content?.PlaceIn(new(view.X - offset.X, view.Top - _contentSize.Y + offset.Y, _contentSize.X, _contentSize.Y));
        var value = Value;
        if (value == _reportedValue)
            return;
        _reportedValue = value;
        // This can run during the layout, which an exception from the handler would interrupt. So the exception is only logged.
        if (Changed != null)
            Guard.Run(static view => view.Changed!(view._reportedValue), this);
    }

    /// <summary>Returns the scroll offset that shows a descendant of the content in the middle, or as close to it as possible.</summary>
    Vector2 OffsetFor(UIRect child)
    {
        if (Content is not { } content)
            return default;
        var position = child.In(content).Center;
        var whole = content.Local;
        var middle = new Vector2(position.X - whole.X, whole.Top - position.Y);
        return Vector2.Clamp(OnAxes(middle - Rect.Local.Size / 2), Vector2.Zero, Range);
    }

    void StartMoving() => AppHost.Current.Layout.Move(this);

    void SetAxis(ref bool field, bool value)
    {
        if (field == value)
            return;
        field = value;
        if (HasObject)
            Rect.Changed(Dirty.Layout);
    }
}
