namespace Corvane.Gui;

/// <summary>A horizontal scroll view that also detects taps on elements and drags that take an element out.</summary>
/// <remarks>While the view can scroll, only drags that go mostly upwards take an element.</remarks>
public class HorizontalScrollRectEx : ScrollView, IPointerDown, IPointerUp
{
    /// <summary>What the player does with the current press, or did with the previous one.</summary>
    DragType _dragType = DragType.Stopped;

    /// <summary>The finger or mouse that pressed the list. The list ignores all others while <see cref="_isDown"/> is true.</summary>
    int _pointer;

    bool _isDown;

    public HorizontalScrollRectEx()
    {
        Horizontal = true;
        Changed = _ => OnAreaChanged?.Invoke();
        // Rebuilt is called whenever the size of the view changes, which also changes the visible part of the content.
        With = [new TouchArea { Rebuilt = () => OnAreaChanged?.Invoke() }];
    }

    /// <summary>Returns whether a tutorial has disabled scrolling. Drags in any direction then move an element out of the list.</summary>
    public static Func<bool> ScrollLocked { get; set; } = () => false;

    /// <summary>The minimum length of a drag, in UI units. Shorter movements count as a tap.</summary>
    public float dragOffset { get; set; } = 10;

    /// <summary>The last position at which the content was pressed, in UI units from its bottom left corner.</summary>
    public Vector2 pressPoint { get; private set; }

    public bool ExceedsView => Content is { } content && (content.PreferredWidth ?? content.Width) > Rect.Width;

    /// <summary>Called when the visible part of the content has changed.</summary>
    public Action? OnAreaChanged { get; set; }

    // Each press ends up as one of these three: a drag that takes an element out, a tap, or a drag that scrolls.
    public Action<PointerEvent>? OnBeginItemDrag { get; set; }
    public Action<PointerEvent>? OnItemDrag { get; set; }
    public Action<PointerEvent>? OnEndItemDrag { get; set; }
    public Action<PointerEvent>? OnTap { get; set; }
    public Action<PointerEvent>? OnBeginScroll { get; set; }
    public Action<PointerEvent>? OnEndScroll { get; set; }

    public void SetSize(float width) => Content!.PreferredWidth = width;

    /// <summary>Returns the left and the right edge of the visible part, in UI units from the left edge of the content.</summary>
    public (float Min, float Max) GetArea()
    {
        if (Content is not { } content)
            return default;
        float left = content.Object.Position.X + content.Local.X - Rect.Local.X;
        float width = content.PreferredWidth ?? content.Width;
        return (MathF.Max(-left, 0), MathF.Min(width, Rect.Width - left));
    }

    /// <summary>Ignores the rest of the current gesture.</summary>
    public void StopDrag() => _dragType = DragType.Stopped;

    /// <summary>Forgets the current press, because a disabled list doesn't notice when the pointer is released.</summary>
    protected override void OnDisable() => _isDown = false;

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        // Ignore further fingers and mouse buttons.
        if (!_isDown && e.Button == MouseButton.Left)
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
        if (_isDown && e.Pointer != _pointer)
            return;
        // The press must also begin here, because elements with buttons receive it instead of the list.
        Begin(e);
    }

    public override void OnPointerDrag(PointerEvent e)
    {
        if (e.Pointer != _pointer)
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
        if (e.Pointer != _pointer)
            return;
        _isDown = false;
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
        _isDown = true;
        _pointer = e.Pointer;
        _dragType = DragType.NoDrag;
        if (Content!.FromScreen(e.PressPosition, out var point))
            pressPoint = point - Content.Local.Min;
    }

    /// <summary>Decides what a press becomes, as soon as the pointer has moved far enough.</summary>
    void Classify(PointerEvent e)
    {
        if (!Content!.FromScreen(e.Position, out var point))
            return;
        var drag = point - Content.Local.Min - pressPoint;
        if (drag.Length() < dragOffset)
            return;
        // Only upward drags take an element. Downward ones have a negative Y, so they always scroll.
        if (MathF.Abs(drag.X) > drag.Y && Horizontal && !ScrollLocked())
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
