namespace Corvane.Gui.Farm;

/// <summary>Collects the products of animals. The tool has no tile with an icon, because the player presses the animals' cards instead.</summary>
public sealed class AnimalCollectItemProductionTool() : CollectItemProductionTool(toolData: null)
{
    /// <summary>False, because the products fly from the cards. The screen shows this in <see cref="BatchedProductionTool.RefreshSlotAction"/>.</summary>
    protected override bool DropReward => false;
}
