namespace Corvane;

/// <summary>The number of obstacles of one kind in each zone of a map.</summary>
public class ObstacleZoneData
{
    public ExpeditionObstacleData? obstacle;

    /// <summary>The number of obstacles in each zone, by <see cref="ExpeditionSceneData.GetZoneIndex"/>.</summary>
    public int[] zones = [];

    public int GetCountInZone(int zoneIndex) => zoneIndex >= 0 && zoneIndex < zones.Length ? zones[zoneIndex] : 0;
}
