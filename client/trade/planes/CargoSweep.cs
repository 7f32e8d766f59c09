namespace Corvane.Gui.Trade;

/// <summary>Collects the items of a plane that the player clicks or drags the pointer over, one after another.</summary>
/// <param name="canCollect">Returns whether the item with this index is still in the chest.</param>
/// <param name="collect">Collects the item with this index. Returns false if there isn't enough space, which also ends the collection of the others.</param>
sealed class CargoSweep(Predicate<int> canCollect, Func<int, Task<bool>> collect)
{
    /// <summary>The indices of the items that the player has touched, in this order. An item stays here until it is collected.</summary>
    readonly List<int> _touched = [];

    bool _isCollecting;
    Vector2 _lastPoint;

    /// <summary>Whether the player is dragging the pointer over the open chest.</summary>
    public bool dragActive { get; private set; }

    /// <summary>Begins a drag, which <see cref="MoveTo"/> and <see cref="End"/> continue.</summary>
    /// <param name="isOpen">Whether the chest is open. Otherwise, the whole drag has no effect.</param>
    public void Begin(Vector2 point, bool isOpen)
    {
        dragActive = isOpen;
        _lastPoint = point;
    }

    /// <summary>Collects all items between the last position of the pointer and the current one.</summary>
    public void MoveTo(Vector2 point)
    {
        if (!dragActive)
            return;
        foreach (var slot in GUIUtils.GetElementsInSegment<HydroAwardStackView>(_lastPoint, point, interval: 100).ToArray())
            Add(slot.Index);
        _lastPoint = point;
    }

    public void End(Vector2 point)
    {
        MoveTo(point);
        dragActive = false;
    }

    public void Add(int index)
    {
        if (!canCollect(index) || _touched.Contains(index))
            return;
        _touched.Add(index);
        if (!_isCollecting)
            CollectTouched().Forget();
    }

    /// <summary>Forgets the items that aren't collected yet.</summary>
    public void Clear() => _touched.Clear();

    async Task CollectTouched()
    {
        _isCollecting = true;
        using var end = new Finally(() =>
        {
            _isCollecting = false;
            _touched.Clear();
        });
        while (_touched is [int index, ..])
        {
            bool isCollected = await collect(index);
            if (!isCollected)
                return;
            _touched.Remove(index);
        }
    }
}
