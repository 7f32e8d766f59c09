using Corvane.Farm;

namespace Corvane.Gui.Farm;

/// <summary>Takes what animals give. The screen lets it fly from where it shows the animal.</summary>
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
