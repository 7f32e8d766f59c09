namespace Corvane;

/// <summary>What drives through the city, and how much of it.</summary>
public class TrafficData : GameItemSingleton<TrafficData>
{
    public MovableEntityData bus = null!;
    public Duration busCooldown;
    public int maxTrafficJamLenght = 3;

    /// <summary>For each open district.</summary>
    public int carsPerDistrict = 1;

    public MovableEntityData[] cars = [];
    public MovableEntityData[] bicycles = [];

    /// <summary>Slots that nobody drives to.</summary>
    public SceneId[] IgnoreBuildings = [];

    public bool IsSkipSlot(SceneId slot) => IgnoreBuildings.Contains(slot);
}
