namespace Corvane.Gui.Farm;

/// <summary>Collects the products of animals. <see cref="BatchedProductionTool.RefreshSlotAction"/> must show them flying to the barn.</summary>
public sealed class AnimalCollectItemProductionTool() : CollectItemProductionTool(toolData: null)
{
    protected override bool DropReward => false;
}
