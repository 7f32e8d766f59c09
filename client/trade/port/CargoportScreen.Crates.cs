using Corvane.World;

namespace Corvane.Gui.Trade;

// Loading and unloading crates. The ships show taken awards at once, but the screen sends a single request for all that are taken together.
public sealed partial class CargoportScreen : IPointerDragBegin, IPointerDrag, IPointerDragEnd, IUpdate
{
    readonly CrateSweep _sweep;

    /// <summary>Whether a crate is being loaded, so that no other crate can be loaded or unloaded.</summary>
    public bool IsLoading { get; set; }

    /// <summary>The awards that the player has taken from all ships, but for which no request was sent yet. The barn must have space for them.</summary>
    public IEnumerable<ItemStack> LockedItems => Ships.SelectMany(ship => ship.LockedItems);

    public override void Close()
    {
        CollectItems().Forget();
        base.Close();
    }

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e) => _sweep.Begin(e.PressPosition);

    void IPointerDrag.OnPointerDrag(PointerEvent e) => _sweep.MoveTo(e.Position);

    void IPointerDragEnd.OnPointerDragEnd(PointerEvent e) => _sweep.MoveTo(e.Position);

    /// <summary>Sends the request for taken awards as soon as the pointer is released.</summary>
    /// <remarks>The end of a drag isn't enough for this: clicks also take awards, sometimes only after the player has enlarged the barn.</remarks>
    void IUpdate.Update()
    {
        if (WorldController.Touch == null && _ships.FindIndex(ship => ship.HasMarks) >= 0)
            CollectItems().Forget();
    }

    /// <summary>Sends a request for all awards that the player has taken from the ships.</summary>
    internal async Task CollectItems()
    {
        if (Locked)
            return;
        Cargoport.ShipAwardData[] taken = [.. Ships.Select(ship => ship.GetItemsToCollect()).OfType<Cargoport.ShipAwardData>()];
        if (taken.Length == 0)
            return;
        using var busy = Lock();
        try
        {
            await new Cargoport.GetItemsRequest { ships = taken };
        }
        finally
        {
            foreach (var ship in Ships)
                ship.EndCollect();
            Refresh();
        }
    }
}
