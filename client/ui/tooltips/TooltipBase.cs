namespace Corvane.Gui;

/// <summary>A bubble next to some part of a screen, in front of all other objects with the same parent.</summary>
/// <remarks>The bubble closes when the player presses anything else. Create it once and show it as often as necessary.</remarks>
public abstract class TooltipBase : UIComponent, ISelectable, IPointerClick, IPointerDrag, IUpdate
{
    /// <summary>The length of the tail, and the distance between the tail and the target.</summary>
    const float Tail = 26, Distance = 6;

    /// <summary>The minimum distance from the edges of the parent.</summary>
    const float Margin = 18;

    IChangeEvent? _changeEvent;
    UIRect? _target;
    bool _isShowing;

    protected TooltipBase(params ReadOnlySpan<UIComponent> content)
    {
        Bubble.Add(content);
        Object.Active = false;
        Rect.IgnoresLayout = true;
        With = [new Column { FitsWidth = true, FitsHeight = true }, clickDelay];
        Children = [Bubble];
        SetSide(position);
    }

    public TooltipPosition position
    {
        get;
        init
        {
            field = value;
            SetSide(value);
        }
    }

    /// <summary>The start of the tail, as a fraction of the tooltip's size. Only useful for tooltips that don't move to their target.</summary>
    public Vector2 TailFrom { init => Bubble.TailFrom = value; }

    /// <summary>An offset from the calculated position, in UI units.</summary>
    public Vector2 offset { get; init; }

    /// <summary>Whether the tooltip is kept inside its parent.</summary>
    public bool useClamp { get; init; } = true;

    /// <summary>Whether the tooltip closes when the player presses anything else or when its target disappears.</summary>
    public bool autoClose { get; set; } = true;

    protected ClickDelay clickDelay { get; } = new();

    /// <summary>The bubble. Subclasses add their parts to it, unless they pass them to the constructor.</summary>
    protected Bubble Bubble { get; } = new() { TailLength = Tail };

    /// <summary>Does nothing, but prevents a click on the tooltip from reaching what is behind it.</summary>
    void IPointerClick.OnPointerClick(PointerEvent e) => e.IsIgnored = true;

    /// <summary>Does nothing, but prevents a drag on the tooltip from moving what is behind it.</summary>
    void IPointerDrag.OnPointerDrag(PointerEvent e) { }

    public void Update()
    {
        if (autoClose && !(_target?.Object is { IsDestroyed: false, IsLive: true } && App.Pointers.IsSelected(Object)))
            Close();
    }

    /// <summary>Shows the tooltip next to a target.</summary>
    /// <param name="changeEvent">Calls <see cref="Refresh"/> when it is raised while the tooltip is visible. Null if the content never changes.</param>
    public void Show(UIRect target, IChangeEvent? changeEvent)
    {
        _target = target;
        Object.SiblingIndex = -1;
        Object.Active = true;
        clickDelay.Begin();
        App.Pointers.Selected = Object;
        Follow(changeEvent);
        UpdateTooltipPosition();
        Bubble.Pop();
    }

    public virtual void Close()
    {
        Follow(null);
        Object.Active = false;
    }

    /// <summary>Called when the change event that was passed to <see cref="Show"/> is raised.</summary>
    protected virtual void Refresh() { }

    protected virtual void UpdateTooltipPosition()
    {
        if (position == TooltipPosition.NoMove || _target == null || Object.Parent is not { HasRect: true, Rect: var parent })
            return;
        var target = _target.In(parent);
        var side = position == TooltipPosition.LeftOrRight
            ? (target.Center.X > parent.Local.Center.X ? TooltipPosition.Left : TooltipPosition.Right)
            : position;
        SetSide(side);
        // The size depends on the content, which may have just been set.
        Rect.LayoutNow();
        var point = GetPosition(side, target) + offset;
        var wanted = point;
        var room = parent.Local.Grow(-Margin);
        if (side != TooltipPosition.Fixed && useClamp)
            point = new(Clamp(point.X, Rect.Local.X, Rect.Local.Right, room.X, room.Right), Clamp(point.Y, Rect.Local.Y, Rect.Local.Top, room.Y, room.Top));
        Object.Position = new(point, Object.Position.Z);
        PointTail(side, wanted - point);
    }

    /// <summary>Moves a coordinate so that the tooltip stays inside its parent.</summary>
    static float Clamp(float value, float min, float max, float parentMin, float parentMax) =>
        value + max > parentMax ? parentMax - max : value + min < parentMin ? parentMin - min : value;

    Vector2 GetPosition(TooltipPosition side, RectF target) => side switch
    {
        TooltipPosition.Left => new(target.X - Tail - Distance, target.Center.Y),
        TooltipPosition.Right => new(target.Right + Tail + Distance, target.Center.Y),
        TooltipPosition.Bottom => new(target.Center.X, target.Y - Tail - Distance),
        TooltipPosition.Fixed => Rect.Position,
        TooltipPosition.Center => target.Center,
        _ => new(target.Center.X, target.Top + Tail + Distance),
    };

    /// <summary>Sets the pivot of the tooltip to the edge that faces the target.</summary>
    void SetSide(TooltipPosition side)
    {
        if (side is TooltipPosition.Fixed or TooltipPosition.NoMove)
        {
            Bubble.TailLength = 0;
            return;
        }
        Rect.Pivot = side switch
        {
            TooltipPosition.Left => new(1, .5f),
            TooltipPosition.Right => new(0, .5f),
            TooltipPosition.Bottom => new(.5f, 1),
            TooltipPosition.Center => new(.5f),
            _ => new(.5f, 0),
        };
        Bubble.TailLength = side == TooltipPosition.Center ? 0 : Tail;
        Bubble.TailFrom = Rect.Pivot;
    }

    /// <summary>Points the tail at the target, even if the tooltip was moved to stay inside its parent.</summary>
    /// <param name="pushed">The vector from the actual position of the tooltip to the calculated one.</param>
    void PointTail(TooltipPosition side, Vector2 pushed)
    {
        var along = Vector2.Clamp(Rect.Pivot + pushed / Vector2.Max(Rect.Local.Size, Vector2.One), new(.12f), new(.88f));
        Bubble.TailFrom = side is TooltipPosition.Left or TooltipPosition.Right ? new(Rect.Pivot.X, along.Y) : new(along.X, Rect.Pivot.Y);
    }

    void Follow(IChangeEvent? changeEvent)
    {
        _changeEvent?.OnChange -= OnChange;
        _changeEvent = changeEvent;
        // Some events call a new handler immediately. That isn't a change, so OnChange must ignore it.
        _isShowing = true;
        _changeEvent?.OnChange += OnChange;
        _isShowing = false;
    }

    void OnChange()
    {
        if (!_isShowing)
            Refresh();
    }
}
