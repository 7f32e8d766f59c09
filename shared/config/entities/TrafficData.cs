namespace Corvane;

/// <summary>The vehicles that drive through the town, and how many of them.</summary>
public class TrafficData : GameItemSingleton<TrafficData>
{
    public MovableEntityData bus = null!;
    public Duration busCooldown;
    public int maxTrafficJamLenght = 3;

    /// <summary>The number of cars for each unlocked district.</summary>
    public int carsPerDistrict = 1;

    public MovableEntityData[] cars = [];
    public MovableEntityData[] bicycles = [];

    /// <summary>The slots that cars and bicycles never drive to.</summary>
    public SceneId[] IgnoreBuildings = [];

    public bool IsSkipSlot(SceneId slot) => IgnoreBuildings.Contains(slot);
}
