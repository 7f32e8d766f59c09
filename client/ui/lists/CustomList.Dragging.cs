namespace Corvane.Gui;

// Moves the list: follows the pointer during a drag, and then scrolls to an item with an animation.
// smoothIndex is the exact scroll position, measured in items. Refresh updates the elements and the index of the current item to match it.
public abstract partial class CustomList : IPointerDragBegin, IPointerDrag, IPointerDragEnd
{
    /// <summary>The approximate time for scrolling by one item, in seconds.</summary>
    const float SnapTime = .2f;

    /// <summary>The part of the pressed element that takes over the drag when the pointer leaves the list, or null.</summary>
    IDragOutHandler? _dragOut;

    /// <summary>Called when a drag or <see cref="SmoothScrollTo"/> starts to move the list.</summary>
    protected virtual void StartUpdating() { }

    /// <summary>Called when the list has stopped moving.</summary>
    protected virtual void StopUpdating() => EventManager.Instance.Dispatch(new Changed());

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
        if (_dragOut is Component handler && e.Over?.IsBelow(Object) != true)
        {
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
        if (length <= 0 || Canvas is not { ScaleFactor: > 0 and var scale })
            return 0;
        return sensitivity * mainElementCount * (isVertical ? movement.Y : -movement.X) / scale / length;
    }

    /// <summary>Returns the item at which the list stops after a drag: a neighbour of the current item if the list was still moving towards it.</summary>
    /// <remarks>At position 2.3, for example, the list goes on to item 3 if the last movement was forwards, otherwise back to item 2.</remarks>
    /// <param name="delta">The last movement of the drag, in items.</param>
    int GetDragTarget(float delta)
    {
        if (delta < 0 && smoothIndex < index)
            return Math.Max(index - 1, 0);
        if (delta > 0 && smoothIndex > index)
            return Math.Min(index + 1, Last);
        return index;
    }

    /// <summary>Starts to scroll to an item. A list that isn't visible shows the item immediately.</summary>
    /// <param name="delta">The last movement of the drag, in items, or 0 without a drag.</param>
    void Snap(int target, float delta)
    {
        StopRoutines();
        if (IsRunning)
            StartRoutine(AutoDragFor(target, delta));
        else
            SetIndex(target);
    }

    /// <summary>Scrolls to an item with an animation. After a drag, the movement starts with the speed of the drag.</summary>
    IEnumerator<Wait> AutoDragFor(int target, float delta)
    {
        // In items per second.
        float velocity = App.Clock.RealDelta > 0 ? delta / App.Clock.RealDelta : 0;
        // If the time runs out before the list arrives, the list moves as fast as possible.
        float timeLeft = MathF.Abs(smoothIndex - target) * SnapTime;
        while (true)
        {
            // Items can be removed during the movement.
            target = Math.Min(target, Last);
            if (MathUtils.Approximately(smoothIndex, target))
                break;
            float seconds = App.Clock.RealDelta;
            float next = MathUtils.SmoothDamp(smoothIndex, target, ref velocity, timeLeft, seconds);
            // The list never moves past the target.
            smoothIndex = smoothIndex < target ? MathF.Min(next, target) : MathF.Max(next, target);
            timeLeft = MathF.Max(0, timeLeft - seconds);
            Refresh();
            yield return Wait.NextFrame;
        }
        StopUpdating();
    }
}
