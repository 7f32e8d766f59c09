namespace Corvane;

/// <summary>A quest that belongs to a building. It starts automatically or with a click, and needn't have any tasks.</summary>
public abstract class EntityQuestData : ScenarioQuestData
{
    public override bool MustHaveAwards => false;
    public override bool MustHaveTask => false;
    public override bool autoComplete => true;

    /// <summary>Returns whether the player starts the quest with a click on the given building. Doesn't check whether it can start now.</summary>
    public bool WaitsAt(GameItem building) => !autoStartScenario && IsActivatedBy(building);

    public abstract bool IsActivatedBy(GameItem building);
}

public abstract class EntityQuestData<T> : EntityQuestData where T : GameItem
{
    public T? activateEntity;

    public override bool IsActivatedBy(GameItem building) => building is T && building.itemId == activateEntity?.itemId;

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (activateEntity is null)
            result.LogWarning("Не указан объект, активирующий квест", Validation.Flags.Default);
    }
}

public class BuildingEntityQuestData : EntityQuestData<BuildingData>;

public class CityBuildingEntityQuestData : EntityQuestData<CityBuildingSlotData>;
