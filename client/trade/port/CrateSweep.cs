using Corvane.Spending;

namespace Corvane.Gui.Trade;

/// <summary>Loads and unloads the crates over which the player drags the pointer.</summary>
sealed class CrateSweep(CargoportScreen screen)
{
    /// <summary>The crates that the current drag has already tried to load.</summary>
    readonly HashSet<CargoNeedItemView> _touched = [];

    /// <summary>Completes when all touched crates are loaded.</summary>
    Task _loading = Task.CompletedTask;

    Vector2 _lastGatherDragPoint;

    public void Begin(Vector2 point)
    {
        _touched.Clear();
        _lastGatherDragPoint = point;
    }

    /// <summary>Unloads or loads all crates between the last position of the pointer and the current one.</summary>
    public void MoveTo(Vector2 point)
    {
        var from = _lastGatherDragPoint;
        _lastGatherDragPoint = point;
        if (screen.Locked)
            return;
        float step = CargoportShipView.CrateWidth / 2 * screen.Object.Get<Canvas>()!.ScaleFactor;
        foreach (var crate in GUIUtils.GetElementsInSegment<CargoRewardItem>(from, point, step).Distinct().ToArray())
            if (crate.Reward.Ship.CanCollect(crate.Reward.SlotId) && !Take(crate))
                return;
        foreach (var crate in GUIUtils.GetElementsInSegment<CargoNeedItemView>(from, point, step).Distinct().ToArray())
            if (_touched.Add(crate))
            {
                _loading = LoadNext(_loading, crate);
                _loading.Forget();
            }
    }

    /// <summary>Takes an award if the barn has space. Otherwise, sends a request for the awards taken so far, and offers more space.</summary>
    /// <returns>Whether the award was taken.</returns>
    bool Take(CargoRewardItem crate)
    {
        ItemStack[] taken = [.. screen.TakenItems, crate.Reward.Stack];
        if (Inventory.InstanceReadonly.EnoughStorageLimit(taken))
        {
            crate.Reward.Ship.Take(crate);
            return true;
        }
        screen.CollectItems().Forget();
        UserGlobal.EnsureEnoughStorageSpace(taken, LocationType.Cargo).Forget();
        return false;
    }

    /// <summary>Waits until the previous crate is loaded or has failed to load, then loads this one.</summary>
    static async Task LoadNext(Task before, CargoNeedItemView crate)
    {
        await before.Settled();
        await crate.Object.GetAbove<CargoportShipView>()!.LoadSwept(crate);
    }
}
