namespace Corvane.Gui.Farm;

/// <summary>Over the place for one more animal.</summary>
/// <param name="screen">Where the place is.</param>
public sealed class AnimalBuySlotTooltip(UIScreen screen) : BuyPlaceTooltip(screen, OneMoreAnimal)
{
    static readonly Lkey OneMoreAnimal = "One more animal can live here";
}
