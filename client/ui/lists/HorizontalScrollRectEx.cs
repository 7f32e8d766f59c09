namespace Corvane.Gui;

/// <summary>Scrolls sideways and decides of each gesture whether it scrolls, drags a card out, or taps one. Only a way that goes up more than aside takes a card.</summary>
public class HorizontalScrollRectEx : ScrollView, IPointerDown, IPointerUp
{
    DragType _dragType = DragType.Stopped;
    int _pointer;
    bool _isDown;

    public HorizontalScrollRectEx()
    {
        Horizontal = true;
        Changed = _ => OnAreaChanged?.Invoke();
        // Its mesh is built anew whenever the view got another size.
        With = [new TouchArea { Rebuilt = () => OnAreaChanged?.Invoke() }];
    }

    /// <summary>While it answers true, drags along the list take a card, too: a tutorial wants just that.</summary>
    public static Func<bool> ScrollLocked { get; set; } = () => false;

    /// <summary>Units of the content that a drag must have moved before it counts as one.</summary>
    public float dragOffset { get; set; } = 10;

    /// <summary>Where the content was pressed, in its own units.</summary>
    public Vector2 pressPoint { get; private set; }

    /// <summary>The content is wider than the view.</summary>
    public bool ExceedsView => Content is { } content && (content.PreferredWidth ?? content.Width) > Rect.Width;

    /// <summary>Another part of the content is in view.</summary>
    public Action? OnAreaChanged { get; set; }

    public Action<PointerEvent>? OnBeginItemDrag { get; set; }
    public Action<PointerEvent>? OnItemDrag { get; set; }
    public Action<PointerEvent>? OnEndItemDrag { get; set; }
    public Action<PointerEvent>? OnTap { get; set; }
    public Action<PointerEvent>? OnBeginScroll { get; set; }
    public Action<PointerEvent>? OnEndScroll { get; set; }

    public void SetSize(float width) => Content!.PreferredWidth = width;

    /// <summary>The left and the right edge of what is in view, in units of the content from its left.</summary>
    public (float Min, float Max) GetArea()
    {
        if (Content is not { } content)
            return default;
        float left = content.Object.Position.X + content.Local.X - Rect.Local.X;
        float width = content.PreferredWidth ?? content.Width;
        return (MathF.Max(-left, 0), MathF.Min(width, Rect.Width - left));
    }

    /// <summary>Nothing more comes of this gesture.</summary>
    public void StopDrag() => _dragType = DragType.Stopped;

    /// <summary>The end of a press isn't told to a list that has gone meanwhile.</summary>
    protected override void OnDisable() => _isDown = false;

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        // A second finger changes nothing.
        if (_isDown || e.Button != MouseButton.Left)
            return;
        (_isDown, _pointer) = (true, e.Pointer);
        Begin(e);
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        if (!_isDown || e.Pointer != _pointer || e.Button != MouseButton.Left)
            return;
        _isDown = false;
        if (_dragType == DragType.NoDrag)
            OnTap?.Invoke(e);
    }

    public override void OnPointerDragBegin(PointerEvent e)
    {
        if (!_isDown || e.Pointer == _pointer)
            Begin(e);
    }

    public override void OnPointerDrag(PointerEvent e)
    {
        if (_isDown && e.Pointer != _pointer)
            return;
        switch (_dragType)
        {
            case DragType.NoDrag:
                Classify(e);
                break;
            case DragType.Scroll:
                base.OnPointerDrag(e);
                break;
            case DragType.DragItem:
                OnItemDrag?.Invoke(e);
                break;
        }
    }

    public override void OnPointerDragEnd(PointerEvent e)
    {
        if (_dragType == DragType.DragItem)
            OnEndItemDrag?.Invoke(e);
        else if (_dragType == DragType.Scroll)
        {
            base.OnPointerDragEnd(e);
            OnEndScroll?.Invoke(e);
        }
    }

    void Begin(PointerEvent e)
    {
        _dragType = DragType.NoDrag;
        if (Content!.FromScreen(e.PressPosition, out var point))
            pressPoint = point - Content.Local.Min;
    }

    void Classify(PointerEvent e)
    {
        if (!Content!.FromScreen(e.Position, out var point))
            return;
        var way = point - Content.Local.Min - pressPoint;
        if (way.Length() < dragOffset)
            return;
        if (MathF.Abs(way.X) > way.Y && Horizontal && !ScrollLocked())
        {
            _dragType = DragType.Scroll;
            Grab(e);
            OnBeginScroll?.Invoke(e);
            base.OnPointerDrag(e);
        }
        else
        {
            _dragType = DragType.DragItem;
            OnBeginItemDrag?.Invoke(e);
        }
    }
}
