namespace Corvane.Gui.Town;

/// <summary>How well the town does, as something that the player gets.</summary>
public sealed class HeartsLook : IStackLook
{
    public Sprite? GetIcon(ItemStack stack) => Requirement.Type.Prosperity.GetIconSprite();

    public LString? GetName(ItemStack stack) => GlobalKeys.RequirementTypes[Requirement.Type.Prosperity]![stack.amount];

    public LString? GetDescription(ItemStack stack) => PopulationTipScreen.ProsperityText;
}
