using Corvane.Kit;

namespace Corvane.Gui;

/// <summary>
/// A bubble beside some part of a screen, above all else that lies in the same parent. It goes when the player presses
/// anything else. Make it once, hidden, and show it again and again.
/// </summary>
public abstract class TooltipBase : UIComponent, ISelectable, IPointerDrag, IUpdate
{
    /// <summary>From the tip of the tail to what it points at.</summary>
    const float Tail = 26, Distance = 6;

    /// <summary>Stays free at the edges of the parent.</summary>
    const float Margin = 18;

    readonly Bubble _bubble;
    IChangeEvent? _changeEvent;
    UIRect? _target;
    bool _isShowing;

    protected TooltipBase(params ReadOnlySpan<UIComponent> content)
    {
        _bubble = new(content) { TailLength = Tail };
        Object.Active = false;
        Rect.IgnoresLayout = true;
        With = [new Column { FitsWidth = true, FitsHeight = true }, clickDelay];
        Children = [_bubble];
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

    /// <summary>Where its tail begins, as a share of its size. For one that keeps its place.</summary>
    public Vector2 TailFrom { init => _bubble.TailFrom = value; }

    /// <summary>Added to its place, in units of the parent.</summary>
    public Vector2 offset { get; init; }

    /// <summary>It never leaves its parent.</summary>
    public bool useClamp { get; init; } = true;

    /// <summary>It goes when something else is pressed, or when what it explains goes.</summary>
    public bool autoClose { get; set; } = true;

    protected ClickDelay clickDelay { get; } = new();

    void ISelectable.OnSelected(bool selected) { }

    /// <summary>A drag that begins here must not move what lies behind.</summary>
    void IPointerDrag.OnPointerDrag(PointerEvent e) { }

    public void Update()
    {
        if (autoClose && !(_target?.Object is { IsDestroyed: false, IsLive: true } && App.Pointers.IsSelected(Object)))
            Close();
    }

    /// <param name="target">What it explains.</param>
    /// <param name="changeEvent">Whose changes concern it while it is shown.</param>
    public void Show(UIRect target, IChangeEvent? changeEvent)
    {
        _target = target;
        Object.SiblingIndex = -1;
        Object.Active = true;
        clickDelay.Begin();
        App.Pointers.Selected = Object;
        Follow(changeEvent);
        UpdateTooltipPosition();
        _bubble.Pop();
    }

    public virtual void Close()
    {
        Follow(null);
        Object.Active = false;
    }

    /// <summary>What it follows has changed.</summary>
    protected virtual void Refresh() { }

    protected virtual void UpdateTooltipPosition()
    {
        if (position == TooltipPosition.NoMove || _target == null || Object.Parent is not { HasRect: true, Rect: var parent })
            return;
        var target = _target.In(parent);
        var side = position == TooltipPosition.LeftOrRight ? (target.Center.X > parent.Local.Center.X ? TooltipPosition.Left : TooltipPosition.Right) : position;
        SetSide(side);
        // Its size is that of its content, which may have come just now.
        Rect.LayoutNow();
        var place = GetPlace(side, target) + offset;
        var wanted = place;
        var room = parent.Local.Grow(-Margin);
        if (side != TooltipPosition.Fixed && useClamp)
            place = new(Clamp(place.X, Rect.Local.X, Rect.Local.Right, room.X, room.Right), Clamp(place.Y, Rect.Local.Y, Rect.Local.Top, room.Y, room.Top));
        Object.Position = new(place, Object.Position.Z);
        PointTail(side, wanted - place);
    }

    /// <summary>The far edge counts first, so what is larger than the parent ends there.</summary>
    static float Clamp(float place, float min, float max, float parentMin, float parentMax) =>
        place + max > parentMax ? parentMax - max : place + min < parentMin ? parentMin - min : place;

    Vector2 GetPlace(TooltipPosition side, RectF target) => side switch
    {
        TooltipPosition.Left => new(target.X - Tail - Distance, target.Center.Y),
        TooltipPosition.Right => new(target.Right + Tail + Distance, target.Center.Y),
        TooltipPosition.Bottom => new(target.Center.X, target.Y - Tail - Distance),
        TooltipPosition.Fixed => Rect.Position,
        TooltipPosition.Center => target.Center,
        _ => new(target.Center.X, target.Top + Tail + Distance),
    };

    /// <summary>The edge that turns to the target comes to lie there.</summary>
    void SetSide(TooltipPosition side)
    {
        if (side is TooltipPosition.Fixed or TooltipPosition.NoMove)
        {
            _bubble.TailLength = 0;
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
        _bubble.TailLength = side == TooltipPosition.Center ? 0 : Tail;
        _bubble.TailFrom = Rect.Pivot;
    }

    /// <summary>Where the parent's edge has pushed the bubble aside, its tail still points at the target.</summary>
    /// <param name="side">Of the target, on which it stands.</param>
    /// <param name="pushed">From where it stands to where it would.</param>
    void PointTail(TooltipPosition side, Vector2 pushed)
    {
        var along = Vector2.Clamp(Rect.Pivot + pushed / Vector2.Max(Rect.Local.Size, Vector2.One), new(.12f), new(.88f));
        _bubble.TailFrom = side is TooltipPosition.Left or TooltipPosition.Right ? new(Rect.Pivot.X, along.Y) : new(along.X, Rect.Pivot.Y);
    }

    void Follow(IChangeEvent? changeEvent)
    {
        _changeEvent?.OnChange -= OnChange;
        _changeEvent = changeEvent;
        // Some sources call a new listener at once, though nothing has changed.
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
