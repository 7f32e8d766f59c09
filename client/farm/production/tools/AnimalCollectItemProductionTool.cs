using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>Collects the products of animals.</summary>
/// <param name="refreshSlot">Called with the index of a slot that was emptied. It must show the product flying from the animal's card to the barn.</param>
public sealed class AnimalCollectItemProductionTool(Action<int> refreshSlot) : CollectItemProductionTool(toolData: null)
{
    protected override bool DropReward => false;

    protected override async Task<bool> OnApply(ProductionEntityBehaviour entity, int slotId)
    {
        if (!await base.OnApply(entity, slotId))
            return false;
        refreshSlot(slotId);
        return true;
    }
}
