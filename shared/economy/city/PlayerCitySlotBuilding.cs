namespace Corvane;

public sealed class PlayerCitySlotBuilding : PlayerCitySlot
{
    /// <summary>0 before it is built.</summary>
    public int level { get; internal set; }

    /// <summary>End of the running upgrade.</summary>
    public Timestamp stepTime { get; internal set; }
}
