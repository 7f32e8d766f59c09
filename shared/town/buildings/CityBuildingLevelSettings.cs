namespace Corvane;

/// <summary>Asks for a city building of a level.</summary>
public class CityBuildingLevelSettings
{
    public SceneId building;
    public int requiredLevel;
}
