using Corvane.World;

namespace Corvane.Gui.Trade;

// Loading and unloading crates. The ships show taken awards at once, but the screen sends a single request for all that are taken together.
public sealed partial class CargoportScreen : IPointerDragBegin, IPointerDrag, IPointerDragEnd, IUpdate
{
    /// <summary>Whether a crate is being loaded, so that no other crate can be loaded or unloaded. Unlike a lock, this doesn't disable other buttons.</summary>
    public bool IsLoading { get; internal set; }

    /// <summary>The awards that the player has taken from all ships, but for which no request was sent yet. The barn must have space for them.</summary>
    public IEnumerable<ItemStack> TakenItems => Ships.SelectMany(ship => ship.TakenItems);

    /// <summary>Closes the screen. First sends the taken awards, because a key can close the screen while the pointer is still pressed.</summary>
    public override void Close()
    {
        CollectItems().Forget();
        base.Close();
    }

    /// <summary>Loads and unloads the crates over which the player drags the pointer.</summary>
    CrateSweep Sweep => field ??= new(this);

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e) => Sweep.Begin(e.PressPosition);
    void IPointerDrag.OnPointerDrag(PointerEvent e) => Sweep.MoveTo(e.Position);
    void IPointerDragEnd.OnPointerDragEnd(PointerEvent e) => Sweep.MoveTo(e.Position);

    /// <summary>Sends taken awards when the pointer isn't pressed. Checked in each frame, because they may also have to wait until a crate is loaded.</summary>
    void IUpdate.Update()
    {
        if (WorldController.Touch == null && Ships.Any(ship => ship.HasItemsToCollect))
            CollectItems().Forget();
    }

    /// <summary>Sends a request for all awards that the player has taken from the ships. While the screen is locked, they wait for a later call.</summary>
    internal async Task CollectItems()
    {
        var ships = Ships.Where(ship => ship.HasItemsToCollect).ToArray();
        if (Locked || ships.Length == 0)
            return;
        using var busy = Lock();
        var taken = Array.ConvertAll(ships, ship => ship.GetItemsToCollect());
        Array.ForEach(ships, ship => ship.BeginCollect());
        using var end = new Finally(() =>
        {
            // If the request has failed, the awards are back on the ships.
            Array.ForEach(ships, ship => ship.EndCollect());
            Refresh();
        });
        await new Cargoport.GetItemsRequest { ships = taken };
    }
}
