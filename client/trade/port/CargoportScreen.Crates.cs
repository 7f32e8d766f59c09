using Corvane.World;

namespace Corvane.Gui.Trade;

// Loading and unloading crates. The ships show taken awards at once, but the screen sends a single request for all that are taken together.
public sealed partial class CargoportScreen : IPointerDragBegin, IPointerDrag, IPointerDragEnd, IUpdate
{
    /// <summary>Whether a crate is being loaded, so that no other crate can be loaded or unloaded.</summary>
    public bool IsLoading { get; set; }

    /// <summary>The awards that the player has taken from all ships, but for which no request was sent yet. The barn must have space for them.</summary>
    public IEnumerable<ItemStack> TakenItems => Ships.SelectMany(ship => ship.TakenItems);

    public override void Close()
    {
        CollectItems().Forget();
        base.Close();
    }

    CrateSweep Sweep => field ??= new(this);

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e) => Sweep.Begin(e.PressPosition);

    void IPointerDrag.OnPointerDrag(PointerEvent e) => Sweep.MoveTo(e.Position);

    void IPointerDragEnd.OnPointerDragEnd(PointerEvent e) => Sweep.MoveTo(e.Position);

    /// <summary>Sends the request for taken awards as soon as the pointer is released.</summary>
    /// <remarks>The end of a drag isn't enough for this: clicks also take awards, sometimes only after the player has enlarged the barn.</remarks>
    void IUpdate.Update()
    {
        if (WorldController.Touch == null && _ships.FindIndex(ship => ship.HasTakenItems) >= 0)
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
