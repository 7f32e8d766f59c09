namespace Corvane.Gui.Farm;

/// <summary>Offers a slot for another animal.</summary>
public sealed class AnimalBuySlotTooltip(UIScreen screen) : BuySlotTooltip(screen, OneMoreAnimal)
{
    static readonly Lkey OneMoreAnimal = "One more animal can live here";
}
