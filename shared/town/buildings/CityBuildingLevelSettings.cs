namespace Corvane;

/// <summary>The data of a requirement of the type <see cref="Requirement.Type.CityBuildingLevel"/>: a building in the town and its minimum level.</summary>
public class CityBuildingLevelSettings
{
    public SceneId building;
    public int requiredLevel;
}
