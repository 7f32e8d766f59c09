namespace Corvane;

/// <summary>A quest that starts with a tap on something on a map.</summary>
public abstract class EntityQuestData : ScenarioQuestData;

public abstract class EntityQuestData<T> : EntityQuestData where T : GameItem
{
    public T? activateEntity;
}

public class BuildingEntityQuestData : EntityQuestData<BuildingData>;

public class CityBuildingEntityQuestData : EntityQuestData<CityBuildingSlotData>;
