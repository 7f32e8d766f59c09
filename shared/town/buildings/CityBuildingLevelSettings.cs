namespace Corvane;

/// <summary>The level that a building in the town must have.</summary>
public class CityBuildingLevelSettings
{
    public SceneId building;
    public int requiredLevel;
}
