namespace Corvane;

public sealed class PlayerCitySlotDecoration : PlayerCitySlot
{
    public bool isBuilt { get; internal set; }

    /// <summary>End of the running build.</summary>
    public Timestamp stepTime { get; internal set; }
}
