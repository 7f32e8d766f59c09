namespace Corvane.Gui.Trade;

/// <summary>Loads and unloads the crates over which the player drags the pointer.</summary>
sealed class CrateSweep(CargoportScreen screen)
{
    /// <summary>The crates that the current drag has already tried to load.</summary>
    readonly HashSet<CargoNeedItemView> _touched = [];

    /// <summary>Completes when all touched crates are loaded.</summary>
    Task _loading = Task.CompletedTask;

    /// <summary>The last position of the pointer, in pixels.</summary>
    Vector2 _lastGatherDragPoint;

    public void Begin(Vector2 point)
    {
        _touched.Clear();
        _lastGatherDragPoint = point;
    }

    /// <summary>Unloads and loads all crates between the last position of the pointer and this one. Stops if the barn is full.</summary>
    public void MoveTo(Vector2 point)
    {
        var from = _lastGatherDragPoint;
        _lastGatherDragPoint = point;
        if (screen.Locked)
            return;
        foreach (var crate in FindCrates<CargoRewardItem>(from, point))
            if (!crate.Reward.Ship.TakeIfRoom(crate))
                return;
        foreach (var crate in FindCrates<CargoNeedItemView>(from, point))
            if (_touched.Add(crate))
            {
                _loading = LoadNext(_loading, crate);
                _loading.Forget();
            }
    }

    /// <summary>Returns the crates of one kind between two positions. As an array, because loading and unloading change what is under the pointer.</summary>
    T[] FindCrates<T>(Vector2 from, Vector2 to) where T : UIComponent
    {
        float halfCrate = CargoportShipView.CrateWidth / 2 * screen.Object.Get<Canvas>()!.ScaleFactor;
        return [.. GUIUtils.GetElementsInSegment<T>(from, to, interval: halfCrate).Distinct()];
    }

    /// <summary>Waits until the previous crate is loaded or has failed to load, then loads this one.</summary>
    static async Task LoadNext(Task before, CargoNeedItemView crate)
    {
        await before.Settled();
        await crate.Object.GetAbove<CargoportShipView>()!.LoadSwept(crate);
    }
}
