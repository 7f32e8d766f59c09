using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;

namespace Corvane.Gui.Games;

/// <summary>The board on the signpost that leads to the sorting yard. Tickets that pay for a round fly to this board.</summary>
public sealed class BlastButton() : PlaceButton<GarbageTruckEntityBehaviour>(Sorting, "avani", Color.Hex(0xF3A9B4)), IDropTargetProvider
{
    static readonly Lkey Sorting = "Sorting";

    public IDropTarget? GetDropTarget(ItemStack stack) =>
        Object.IsLive && stack.itemId != ItemId.None && stack.itemId == BlastData.EnergyTicketId ? Object.GetOrAdd<DropTargetBehaviour>() : null;

    /// <summary>Always false, because the board shows the number of possible rounds instead of a notification mark.</summary>
    protected override bool HasNews => false;

    protected override int Count => GarbageTruckTooltip.Rounds;
}
