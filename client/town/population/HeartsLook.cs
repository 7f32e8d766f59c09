/*
 * Presents any stack as prosperity without checking its type, borrowing texts from the
 * requirements and the population screen.
 */
namespace Corvane.Gui.Town;

/// <summary>Provides the icon, name and description of prosperity.</summary>
public sealed class HeartsLook : IStackLook
{
    public Sprite? GetIcon(ItemStack stack) => Requirement.Type.Prosperity.GetIconSprite();

    /// <summary>
    /// The amount is the text's argument, like town.prosperity in HudPopulationTooltip.
    /// </summary>
    public LString? GetName(ItemStack stack) => GlobalKeys.RequirementTypes[Requirement.Type.Prosperity]![stack.amount];

    public LString? GetDescription(ItemStack stack) => PopulationTipScreen.ProsperityText;
}
