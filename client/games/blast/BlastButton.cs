using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;

namespace Corvane.Gui.Games;

/// <summary>The way to the sorting yard, where its passes fly.</summary>
public sealed class BlastButton() : PlaceButton<GarbageTruckEntityBehaviour>(Sorting, "avani", Color.Hex(0xF3A9B4)), IDropTargetProvider
{
    static readonly Lkey Sorting = "Sorting";

    public IDropTarget? GetDropTarget(ItemStack stack) =>
        Object.IsLive && stack.itemId != ItemId.None && stack.itemId == BlastData.EnergyTicketId ? Object.GetOrAdd<DropTargetBehaviour>() : null;

    /// <summary>The yard is always open, and never waits for the player.</summary>
    protected override bool HasNews => false;

    protected override int Count => GarbageTruckTooltip.Rounds;
}
