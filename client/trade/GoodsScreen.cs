using Corvane.Gui.Farm;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;

namespace Corvane.Gui.Trade;

/// <summary>The base class of screens on which the player gets goods. The goods fly to a counter that shows how full the barn is.</summary>
public abstract class GoodsScreen(bool isVeiled = true) : PurseScreen(isVeiled: isVeiled), IDropTargetProvider
{
    /// <summary>The counter of the barn, to the left of those for coins and diamonds.</summary>
    protected StorageCount Barn { get; } = new StorageCount().In(Anchor.TopRight, new(0, PurseTop, PurseRight + PurseWidth, 0));

    IDropTarget? IDropTargetProvider.GetDropTarget(ItemStack stack) => Barn.IsTarget(stack) ? Barn : null;
}
