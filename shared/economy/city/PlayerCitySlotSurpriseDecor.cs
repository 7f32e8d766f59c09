namespace Corvane;

/// <summary>A decoration that only comes out of chests, a level at a time.</summary>
public sealed class PlayerCitySlotSurpriseDecor : PlayerCitySlot
{
    public int level { get; internal set; }
}
