namespace Corvane.Gui;

// Moves the list: follows the pointer during a drag, and then scrolls to the nearest item with an animation.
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
    int GetDragTarget(float delta)
    {
        if (delta < 0 && index >= 1 && smoothIndex < index)
            return index - 1;
        if (delta > 0 && index < count - pitch && smoothIndex > index)
            return index + 1;
        return index;
    }

    /// <summary>Starts to scroll to an item. A list that isn't visible shows the item immediately.</summary>
    /// <param name="delta">The last movement of the drag, in items, or 0.</param>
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
        float velocity = App.Clock.RealDelta > 0 ? delta / App.Clock.RealDelta : 0;
        // The remaining time. If it runs out before the list arrives, SmoothDamp moves the list as fast as possible.
        float time = MathF.Abs(smoothIndex - target) * SnapTime;
        while (true)
        {
            // Items can be removed during the movement.
            target = Math.Min(target, Last);
            if (MathUtils.Approximately(smoothIndex, target))
                break;
            float before = smoothIndex, seconds = App.Clock.RealDelta;
            smoothIndex = MathUtils.SmoothDamp(before, target, ref velocity, time, seconds);
            bool hasPassedTarget = before < target != smoothIndex < target;
            if (hasPassedTarget)
            {
                smoothIndex = target;
                velocity = 0;
            }
            time -= seconds;
            Refresh();
            yield return Wait.NextFrame;
        }
        StopUpdating();
    }
}
