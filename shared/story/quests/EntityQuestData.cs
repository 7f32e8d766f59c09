namespace Corvane;

/// <summary>A quest that starts with a tap on something on a map. It may do no more than tell a scene.</summary>
public abstract class EntityQuestData : ScenarioQuestData
{
    public override bool MustHaveAwards => false;
    public override bool MustHaveTask => false;
    public override bool autoComplete => true;

    /// <summary>Somebody waits there with it. What is told by itself needs nobody who waits.</summary>
    public bool WaitsAt(GameItem place) => !autoStartScenario && IsActivatedBy(place);

    public abstract bool IsActivatedBy(GameItem place);
}

public abstract class EntityQuestData<T> : EntityQuestData where T : GameItem
{
    public T? activateEntity;

    public override bool IsActivatedBy(GameItem place) => place is T && place.itemId == activateEntity?.itemId;

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        if (activateEntity is null)
            result.LogWarning("Не указан объект, активирующий квест", Validation.Flags.Default);
    }
}

public class BuildingEntityQuestData : EntityQuestData<BuildingData>;

public class CityBuildingEntityQuestData : EntityQuestData<CityBuildingSlotData>;
