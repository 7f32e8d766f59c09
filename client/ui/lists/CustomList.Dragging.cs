namespace Corvane.Gui;

// Follows the pointer during a drag, and then scrolls to the nearest item in its direction. CustomList.cs contains smoothIndex, index and Last.
public abstract partial class CustomList : IPointerDragBegin, IPointerDrag, IPointerDragEnd
{
    /// <summary>The part of the pressed element that takes over the drag when the pointer leaves the list, or null.</summary>
    IDragOutHandler? _dragOut;

    /// <summary>The ratio between the movement of the list and that of the pointer.</summary>
    public float sensitivity { get; set; } = 1;

    /// <summary>The number of items by which a drag from one end of the list to the other scrolls it, if <see cref="sensitivity"/> is 1.</summary>
    protected abstract int mainElementCount { get; }

    protected virtual bool IsDragAvailable => count > 1;

    public virtual void OnPointerDragBegin(PointerEvent e)
    {
        if (!IsDragAvailable)
            return;
        _dragOut = e.Pressed?.GetAbove<IDragOutHandler>();
        StopRoutines();
        StartUpdating();
    }

    public virtual void OnPointerDrag(PointerEvent e)
    {
        if (!IsDragAvailable)
            return;
        bool isInside = e.Over?.IsBelow(Object) == true;
        if (_dragOut is Component handler && !isInside)
        {
            // The list's own drag ends here. The handler receives the rest of the movement.
            OnPointerDragEnd(e);
            e.Dragged = handler.Object;
            _dragOut.OnBeginDragOut(e);
            return;
        }
        float delta = GetDragDelta(e.Delta);
        if (delta == 0)
            return;
        smoothIndex += delta;
        Refresh();
    }

    public virtual void OnPointerDragEnd(PointerEvent e)
    {
        if (!IsDragAvailable)
            return;
        float delta = GetDragDelta(e.Delta);
        int target = GetDragTarget(delta);
        if (smoothIndex == target)
            StopUpdating();
        else
            Snap(target, delta);
    }

    /// <summary>Converts a movement of the pointer to a number of items. Moving left or, in a vertical list, up is positive.</summary>
    public float GetDragDelta(Vector2 movement)
    {
        float length = IsVertical ? Rect.Height : Rect.Width;
        float pixelsPerUnit = Canvas?.ScaleFactor ?? 0;
        if (length <= 0 || pixelsPerUnit <= 0)
            return 0;
        float distance = (IsVertical ? movement.Y : -movement.X) / pixelsPerUnit;
        return sensitivity * mainElementCount * distance / length;
    }

    /// <summary>Returns the item at which the list stops after a drag: a neighbour of the current item if the list was still moving towards it.</summary>
    /// <remarks>At position 2.3, for example, the list goes on to item 3 if the last movement was forwards, otherwise back to item 2.</remarks>
    /// <param name="delta">The last movement of the drag, in items.</param>
    int GetDragTarget(float delta)
    {
        int direction = Math.Sign(delta);
        bool leavesItem = direction != 0 && direction == Math.Sign(smoothIndex - index);
        return leavesItem ? Math.Clamp(index + direction, 0, Last) : index;
    }
}
