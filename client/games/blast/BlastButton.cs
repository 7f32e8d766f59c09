using Corvane.Games;
using Corvane.Gui.Shell;
using Corvane.Gui.Town;

namespace Corvane.Gui.Games;

/// <summary>The button that leads to the sorting yard, a board on the town's signpost. New tickets, which pay for rounds, fly to it.</summary>
public sealed class BlastButton() : SignpostButton<GarbageTruckEntityBehaviour>(Sorting, "avani", Color.Hex(0xF3A9B4)), IDropTargetProvider
{
    static readonly Lkey Sorting = "Sorting";

    public IDropTarget? GetDropTarget(ItemStack stack) =>
        Object.IsLive && stack.itemId != ItemId.None && stack.itemId == BlastData.EnergyTicketId ? Object.GetOrAdd<DropTargetBehaviour>() : null;

    /// <summary>Always false, because the button shows the number of possible rounds instead of a notification mark.</summary>
    protected override bool HasNews => false;

    protected override bool IsInUse => BlastData.Instance.GetRequirement() is null;

    protected override int Count => GarbageTruckTooltip.Rounds;
}
