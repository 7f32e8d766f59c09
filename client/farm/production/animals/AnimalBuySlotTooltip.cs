/*
 * Gives BuySlotTooltip its text, which is static because base constructor arguments can't read
 * instance fields.
 */
namespace Corvane.Gui.Farm;

public sealed class AnimalBuySlotTooltip(UIScreen screen) : BuySlotTooltip(screen, OneMoreAnimal)
{
    static readonly Lkey OneMoreAnimal = "One more animal can live here";
}
