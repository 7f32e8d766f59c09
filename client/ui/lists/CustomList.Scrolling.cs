namespace Corvane.Gui;

// Scrolls to an item with an animation. smoothIndex is the exact scroll position, measured in items.
public abstract partial class CustomList
{
    /// <summary>The approximate time for scrolling by one item, in seconds.</summary>
    const float SnapTime = .2f;

    /// <summary>The event that is dispatched when any list has stopped moving.</summary>
    public readonly record struct Changed : EventManager.IEvent;

    /// <summary>Scrolls to an item with an animation. -1 is the last item, -2 the one before. Indices outside the list lead to its nearest item.</summary>
    public void SmoothScrollTo(int itemIndex)
    {
        int target = itemIndex < 0 ? Last + 1 + itemIndex : itemIndex;
        StartUpdating();
        Snap(Math.Clamp(target, 0, Last), delta: 0);
    }

    /// <summary>Scrolls to the previous item with an animation. Returns false if the current item is the first one.</summary>
    public bool SwipeLeft() => TryScrollTo(index - 1);

    /// <summary>Scrolls to the next item with an animation. Returns false at the end of the list.</summary>
    public bool SwipeRight() => TryScrollTo(index + 1);

    /// <summary>Called when a drag or <see cref="SmoothScrollTo"/> starts to move the list.</summary>
    protected virtual void StartUpdating() { }

    /// <summary>Called when the list has stopped moving.</summary>
    protected virtual void StopUpdating() => EventManager.Instance.Dispatch(new Changed());

    bool TryScrollTo(int target)
    {
        if (target < 0 || target > Last)
            return false;
        SmoothScrollTo(target);
        return true;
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
