namespace Corvane.Gui;

/// <summary>A horizontal scroll view that also detects taps on elements and drags that take an element out.</summary>
/// <remarks>While the view can scroll, only drags that go mostly upwards take an element. Otherwise, all drags do. The view never scrolls vertically.</remarks>
public class HorizontalScrollRectEx : ScrollView, IPointerDown, IPointerUp
{
    DragType _dragType = DragType.Stopped;

    /// <summary>The finger or mouse that has pressed the list last. The list ignores all others until that press ends.</summary>
    int _pointer;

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

    public bool ExceedsView => ContentWidth > Rect.Width;

    /// <summary>Called when the visible part of the content has changed.</summary>
    public Action? OnAreaChanged { get; set; }

    // Each press becomes one of these three: a tap, a drag that scrolls, or a drag that takes an element out.
    public Action<PointerEvent>? OnTap { get; set; }
    public Action<PointerEvent>? OnBeginScroll { get; set; }
    public Action<PointerEvent>? OnEndScroll { get; set; }
    public Action<PointerEvent>? OnBeginItemDrag { get; set; }
    public Action<PointerEvent>? OnItemDrag { get; set; }
    public Action<PointerEvent>? OnEndItemDrag { get; set; }

    float ContentWidth => Content!.PreferredWidth ?? Content.Width;

    public void SetSize(float width) => Content!.PreferredWidth = width;

    /// <summary>Returns the left and the right edge of the visible part, in UI units from the left edge of the content.</summary>
    public (float Min, float Max) GetArea()
    {
        float left = Content!.Object.Position.X + Content.Local.X - Rect.Local.X;
        return (MathF.Max(-left, 0), MathF.Min(ContentWidth, Rect.Width - left));
    }

    /// <summary>Ignores the rest of the current gesture. If the pointer begins to drag only later, this counts as a new gesture.</summary>
    public void StopDrag() => _dragType = DragType.Stopped;

    /// <summary>Forgets a press, because a disabled list doesn't notice when the pointer is released. Drags always receive their end.</summary>
    protected override void OnDisable()
    {
        if (_dragType == DragType.NoDrag)
            _dragType = DragType.Stopped;
    }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (_dragType == DragType.Stopped && e.Button == MouseButton.Left)
            StartPress(e);
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        if (_dragType != DragType.NoDrag || e.Pointer != _pointer || e.Button != MouseButton.Left)
            return;
        _dragType = DragType.Stopped;
        OnTap?.Invoke(e);
    }

    public override void OnPointerDragBegin(PointerEvent e)
    {
        // The press must also begin here, because elements with buttons receive it instead of the list.
        if (_dragType == DragType.Stopped || e.Pointer == _pointer)
            StartPress(e);
    }

    public override void OnPointerDrag(PointerEvent e)
    {
        if (e.Pointer != _pointer)
            return;
        if (_dragType == DragType.NoDrag)
            Classify(e);
        else if (_dragType == DragType.Scroll)
            base.OnPointerDrag(e);
        else if (_dragType == DragType.DragItem)
            OnItemDrag?.Invoke(e);
    }

    public override void OnPointerDragEnd(PointerEvent e)
    {
        if (e.Pointer != _pointer)
            return;
        var ended = _dragType;
        _dragType = DragType.Stopped;
        if (ended == DragType.DragItem)
            OnEndItemDrag?.Invoke(e);
        else if (ended == DragType.Scroll)
        {
            base.OnPointerDragEnd(e);
            OnEndScroll?.Invoke(e);
        }
    }

    void StartPress(PointerEvent e)
    {
        _pointer = e.Pointer;
        _dragType = DragType.NoDrag;
        pressPoint = ToContent(e.PressPosition) ?? pressPoint;
    }

    /// <summary>Decides what a press becomes, as soon as the pointer has moved far enough.</summary>
    void Classify(PointerEvent e)
    {
        if (ToContent(e.Position) - pressPoint is not { } drag || drag.Length() < dragOffset)
            return;
        // Downward drags have a negative Y, so they scroll, too.
        bool goesUp = drag.Y >= MathF.Abs(drag.X);
        // Horizontal is false for lists whose elements all fit into the view.
        bool canScroll = Horizontal && !ScrollLocked();
        if (canScroll && !goesUp)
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

    /// <summary>Converts a screen position to UI units from the bottom left corner of the content. Returns null if the list isn't visible.</summary>
    Vector2? ToContent(Vector2 screen) => Content!.FromScreen(screen, out var point) ? point - Content.Local.Min : null;
}

/// <summary>What the player does with the current press on a list.</summary>
/// <remarks>A press starts as <see cref="NoDrag"/>. A long enough movement turns it into one of the next two, and its end into <see cref="Stopped"/>.</remarks>
public enum DragType
{
    /// <summary>The pointer has hardly moved yet. If it is released now, the gesture is a tap.</summary>
    NoDrag,
    Scroll,
    DragItem,

    /// <summary>There is no press, or the list ignores the rest of it.</summary>
    Stopped,
}
