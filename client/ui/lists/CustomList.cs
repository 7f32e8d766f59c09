using System.Collections;

namespace Corvane.Gui;

/// <summary>A base class for lists that show one page at a time. The player drags to turn pages. A few elements are reused for all items.</summary>
/// <param name="isVertical">Whether pages move up and down instead of sideways.</param>
public abstract class CustomList(bool isVertical) : UIComponent, IPointerDragBegin, IPointerDrag, IPointerDragEnd
{
    /// <summary>The approximate time for scrolling by one item, in seconds.</summary>
    const float SnapTime = .2f;

    /// <summary>Shows the item with the given index in an element. If there is no such item, the element is hidden.</summary>
    Action<SceneObject, int>? _setData;

    IDragOutHandler? _dragOut;

    /// <summary>The event that is dispatched when any list has stopped moving.</summary>
    public readonly record struct Changed : EventManager.IEvent;

    /// <summary>The ratio between the movement of the list and that of the pointer.</summary>
    public float sensitivity { get; set; } = 1;

    /// <summary>Whether the current item is the one nearest to the scroll position. Otherwise, the position is rounded down.</summary>
    public bool switchAtHalf { get; set; } = true;

    /// <summary>The index of the current item.</summary>
    public int index { get; private set; }

    public int count => curCollection.Count;

    public IList curCollection { get; private set; } = Array.Empty<object>();

    /// <summary>Whether the current item is the first one.</summary>
    public bool atLowerValue => index < 1;

    /// <summary>Whether at most one item follows the visible ones. So this is already true one item before the end.</summary>
    public bool atUpperValue => index + pitch >= count - 1;

    /// <summary>The scroll position, measured in items. It has a fraction while the list moves.</summary>
    protected float smoothIndex { get; private set; }

    protected abstract int mainElementCount { get; }

    /// <summary>The number of items that are visible at the same time.</summary>
    protected virtual int pitch => 1;

    protected virtual bool IsDragAvailable => count > 1;

    /// <summary>The length of the list in its scroll direction, in UI units.</summary>
    protected abstract float length { get; }

    int Last => Math.Max(0, count - pitch);

    public void SetData<T>(IEnumerable<T> items)
    {
        var data = items.ToArray();
        curCollection = data;
        _setData = (element, itemIndex) =>
        {
            element.Active = itemIndex >= 0 && itemIndex < data.Length;
            if (element.Active)
                element.Get<IDataView<T>>()?.SetData(data[itemIndex]);
        };
        SetIndex(Math.Clamp(index, 0, Last));
    }

    /// <summary>Scrolls to the item without animation.</summary>
    /// <remarks>Doesn't stop an animated movement that is already running. The list then moves from this item to the target of the animation.</remarks>
    public virtual void SetIndex(int itemIndex)
    {
        index = itemIndex;
        smoothIndex = itemIndex;
        Refresh();
    }

    /// <summary>Scrolls to an item without animation, at most to the last one. Negative indices are ignored.</summary>
    /// <returns>The given index, unchanged.</returns>
    public int ScrollTo(int itemIndex)
    {
        if (itemIndex >= 0)
            SetIndex(Math.Min(itemIndex, Last));
        return itemIndex;
    }

    /// <summary>Scrolls to an item without animation.</summary>
    /// <returns>The index of the item, or -1 if the list doesn't contain it.</returns>
    public int ScrollTo(object item) => ScrollTo(curCollection.IndexOf(item));

    /// <summary>Scrolls to an item with an animation. Negative indices count from the end: -1 is the last item.</summary>
    public void SmoothScrollTo(int itemIndex)
    {
        StartUpdating();
        Snap(Math.Clamp(itemIndex < 0 ? itemIndex + Last + 1 : itemIndex, 0, Last), 0);
    }

    /// <summary>Scrolls to the previous item. Returns false if the current item is the first one.</summary>
    public bool SwipeLeft() => TrySwipe(index > 0, index - 1);

    /// <summary>Scrolls to the next item. Returns false at the end of the list.</summary>
    public bool SwipeRight() => TrySwipe(index < count - pitch, index + 1);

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
        MoveBy(GetDragDelta(e.Delta));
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

    protected void SetData(SceneObject element, int itemIndex) => _setData?.Invoke(element, itemIndex);

    /// <summary>Called when a drag or <see cref="SmoothScrollTo"/> starts to move the list.</summary>
    protected virtual void StartUpdating() { }

    /// <summary>Called when the list has stopped moving.</summary>
    protected virtual void StopUpdating() => EventManager.Instance.Dispatch(new Changed());

    /// <summary>Updates the current item and the elements to match <see cref="smoothIndex"/>. Each call changes the current item by at most one.</summary>
    protected virtual void Refresh()
    {
        // The item stays the current one while the scroll position is between these two.
        float low = switchAtHalf ? index - .5f : index, high = low + 1;
        int direction = smoothIndex < low && index > 0 ? -1 : smoothIndex > high && index < count - pitch ? 1 : 0;
        if (direction != 0)
        {
            index += direction;
            Rotate(direction);
        }
        else
            // At both ends, the player can drag the list a little further.
            smoothIndex = Math.Clamp(smoothIndex, switchAtHalf ? low : low - 1, high);
        PlaceElements();
    }

    /// <summary>Moves the element that has left the view to the other end of the list and shows the next item in it.</summary>
    /// <param name="direction">1 if the list moves forwards, -1 if it moves back.</param>
    protected abstract void Rotate(int direction);

    /// <summary>Moves all elements to their positions for the current <see cref="smoothIndex"/>.</summary>
    protected abstract void PlaceElements();

    bool TrySwipe(bool canMove, int target)
    {
        if (canMove)
            Snap(target, 0);
        return canMove;
    }

    void MoveBy(float delta)
    {
        if (delta == 0)
            return;
        smoothIndex += delta;
        Refresh();
    }

    /// <summary>Returns the item at which the list stops after a drag: a neighbour of the current item if the list was still moving towards it.</summary>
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
