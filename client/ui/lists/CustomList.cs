using System.Collections;

namespace Corvane.Gui;

/// <summary>Turns pages by drags and on request. It has only a few elements, and gives them other data when it moves on.</summary>
/// <param name="isVertical">Pages go up instead of aside.</param>
public abstract class CustomList(bool isVertical) : UIComponent, IPointerDragBegin, IPointerDrag, IPointerDragEnd
{
    /// <summary>Seconds for each item that it has to go.</summary>
    const float SnapTime = .2f;

    /// <summary>Sets an element to the item of that place; one without an item hides.</summary>
    Action<SceneObject, int>? _setData;

    IDragOutHandler? _dragOut;

    /// <summary>A list has come to rest.</summary>
    public readonly record struct Changed : EventManager.IEvent;

    /// <summary>How far a drag goes.</summary>
    public float sensitivity { get; set; } = 1;

    /// <summary>An item becomes the current one when half of it is there, otherwise when all of it is.</summary>
    public bool switchAtHalf { get; set; } = true;

    /// <summary>The current item.</summary>
    public int index { get; private set; }

    public int count => curCollection.Count;

    public IList curCollection { get; private set; } = Array.Empty<object>();

    /// <summary>It stands at the first item.</summary>
    public bool atLowerValue => index < 1;

    /// <summary>It stands at one of the last two.</summary>
    public bool atUpperValue => index + pitch >= count - 1;

    /// <summary>Where it is between the items.</summary>
    protected float smoothIndex { get; private set; }

    protected abstract int mainElementCount { get; }

    /// <summary>How many items are open at a time.</summary>
    protected virtual int pitch => 1;

    protected virtual bool IsDragAvailable => count > 1;

    /// <summary>Size along its way, in units.</summary>
    protected abstract float length { get; }

    int Last => Math.Max(0, count - pitch);

    public void SetData<T>(IEnumerable<T> items)
    {
        var data = items.ToArray();
        curCollection = data;
        _setData = (element, place) =>
        {
            element.Active = place >= 0 && place < data.Length;
            if (element.Active)
                element.Get<IDataView<T>>()?.SetData(data[place]);
        };
        SetIndex(Math.Clamp(index, 0, Last));
    }

    /// <summary>Goes there at once.</summary>
    public virtual void SetIndex(int place)
    {
        index = place;
        smoothIndex = place;
        Refresh();
    }

    /// <summary>Goes there at once, as far as there are items.</summary>
    /// <returns>What was asked for.</returns>
    public int ScrollTo(int place)
    {
        if (place >= 0)
            SetIndex(Math.Min(place, Last));
        return place;
    }

    /// <returns>The item's place, or -1.</returns>
    public int ScrollTo(object item) => ScrollTo(curCollection.IndexOf(item));

    /// <summary>Glides there. Negative places count from the end: -1 is the last one.</summary>
    public void SmoothScrollTo(int place)
    {
        StartUpdating();
        Snap(Math.Clamp(place < 0 ? place + Last + 1 : place, 0, Last), 0);
    }

    /// <summary>One back. False at the first item.</summary>
    public bool SwipeLeft()
    {
        if (index <= 0)
            return false;
        Snap(index - 1, 0);
        return true;
    }

    /// <summary>One on. False at the last item.</summary>
    public bool SwipeRight()
    {
        if (index >= count - pitch)
            return false;
        Snap(index + 1, 0);
        return true;
    }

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
        int target = delta < 0 && index >= 1 && smoothIndex < index ? index - 1
            : delta > 0 && index < count - pitch && smoothIndex > index ? index + 1
            : index;
        if (smoothIndex == target)
            StopUpdating();
        else
            Snap(target, delta);
    }

    /// <summary>How many items a movement of the pointer goes. To the left, or up, lie the later ones.</summary>
    public float GetDragDelta(Vector2 movement)
    {
        if (length <= 0 || Canvas is not { ScaleFactor: > 0 and var scale })
            return 0;
        return sensitivity * mainElementCount * (isVertical ? movement.Y : -movement.X) / scale / length;
    }

    protected void SetData(SceneObject element, int place) => _setData?.Invoke(element, place);

    /// <summary>A movement begins.</summary>
    protected virtual void StartUpdating() { }

    /// <summary>It is at rest again.</summary>
    protected virtual void StopUpdating() => EventManager.Instance.Dispatch(new Changed());

    /// <summary>Follows <see cref="smoothIndex"/>: the current item changes by one at most.</summary>
    protected virtual void Refresh()
    {
        float low = switchAtHalf ? index - .5f : index;
        if (smoothIndex < low)
        {
            if (index < 1)
                smoothIndex = MathF.Max(smoothIndex, switchAtHalf ? low : low - 1);
            else
            {
                index--;
                Rotate(-1);
            }
        }
        else if (smoothIndex > low + 1)
        {
            if (index < count - pitch)
            {
                index++;
                Rotate(1);
            }
            else
                smoothIndex = low + 1;
        }
        Place();
    }

    /// <summary>Gives the element that the movement leaves behind the next item on its other side.</summary>
    protected abstract void Rotate(int direction);

    /// <summary>Puts the elements where they belong at this moment.</summary>
    protected abstract void Place();

    void MoveBy(float delta)
    {
        if (delta == 0)
            return;
        smoothIndex += delta;
        Refresh();
    }

    void Snap(int target, float delta)
    {
        StopRoutines();
        if (IsRunning)
            StartRoutine(AutoDragFor(target, delta));
        else
            SetIndex(target);
    }

    /// <summary>Goes on with the speed of the drag and comes to rest at the item.</summary>
    IEnumerator<Wait> AutoDragFor(int target, float delta)
    {
        float velocity = App.Clock.RealDelta > 0 ? delta / App.Clock.RealDelta : 0;
        float time = MathF.Abs(smoothIndex - target) * SnapTime;
        // The last items may go meanwhile.
        while (!MathUtils.Approximately(smoothIndex, target = Math.Min(target, Last)))
        {
            float before = smoothIndex, seconds = App.Clock.RealDelta;
            smoothIndex = MathUtils.SmoothDamp(before, target, ref velocity, time, seconds);
            if (before < target != smoothIndex < target)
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
