namespace Corvane.Gui.Trade;

/// <summary>Loads and unloads the crates over which the player drags the pointer.</summary>
sealed class CrateSweep(CargoportScreen screen)
{
    /// <summary>The crates that the current drag has already tried to load. Each is tried only once, even if its items are missing.</summary>
    readonly HashSet<CargoNeedItemView> _tried = [];

    /// <summary>The loading of the last crate in the queue. It waits for the crates before, because the port can load only one at a time.</summary>
    Task _lastLoading = Task.CompletedTask;

    /// <summary>The last position of the pointer, in screen pixels.</summary>
    Vector2 _lastGatherDragPoint;

    public void Begin(Vector2 point)
    {
        _tried.Clear();
        _lastGatherDragPoint = point;
    }

    /// <summary>Unloads and loads the crates that the pointer has crossed since the last call. If the barn is too full, stops and offers more space.</summary>
    public void MoveTo(Vector2 point)
    {
        var from = _lastGatherDragPoint;
        _lastGatherDragPoint = point;
        if (screen.Locked)
            return;
        // Unloads first, because no crate can be unloaded while another one is being loaded.
        foreach (var crate in FindCrates<CargoRewardItem>(from, point))
            if (!crate.Reward.Ship.TakeIfRoom(crate))
                return;
        foreach (var crate in FindCrates<CargoNeedItemView>(from, point))
            if (_tried.Add(crate))
            {
                _lastLoading = LoadAfter(_lastLoading, crate);
                _lastLoading.Forget();
            }
    }

    /// <summary>Returns the crates of one kind between two positions. As an array, because loading and unloading change what is under the pointer.</summary>
    T[] FindCrates<T>(Vector2 from, Vector2 to) where T : UIComponent
    {
        // At this distance between the checked points, a fast pointer skips no crate.
        float halfCrate = CargoportShipView.CrateWidth / 2 * screen.Object.Get<Canvas>()!.ScaleFactor;
        return [.. GUIUtils.GetElementsInSegment<T>(from, to, interval: halfCrate).Distinct()];
    }

    /// <summary>Loads a crate when the previous one is loaded or has failed to load.</summary>
    static async Task LoadAfter(Task previous, CargoNeedItemView crate)
    {
        await previous.Settled();
        await crate.Object.GetAbove<CargoportShipView>()!.LoadSwept(crate);
    }
}
