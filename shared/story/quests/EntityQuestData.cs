namespace Corvane;

/// <summary>A quest that waits at a building. A sign shows that a character is there, and a click on the building starts the quest.</summary>
/// <remarks>With <see cref="ScenarioQuestData.autoStartScenario"/>, the quest has no sign, and the client starts it automatically.</remarks>
public abstract class EntityQuestData : ScenarioQuestData
{
    // Some of these quests only tell a story, so they need neither awards nor tasks.
    public override bool MustHaveAwards => false;
    public override bool MustHaveTask => false;
    public override bool autoComplete => true;

    /// <summary>Returns whether the quest has its sign at the given building. Doesn't check whether the player can start the quest now.</summary>
    public bool WaitsAt(GameItem building) => !autoStartScenario && IsActivatedBy(building);

    /// <summary>Returns whether the quest belongs to the given building, even if it starts automatically.</summary>
    public abstract bool IsActivatedBy(GameItem building);
}

/// <summary>Contains the building of the quest.</summary>
/// <typeparam name="T">The class of the building's record, which differs between the farm and the town.</typeparam>
public abstract class EntityQuestData<T> : EntityQuestData where T : GameItem
{
    public T? activateEntity;

    public override bool IsActivatedBy(GameItem building) => building is T && building.itemId == activateEntity?.itemId;

    public override void Validate(Validation.Context context, Validation.Result result)
    {
        base.Validate(context, result);
        // For the game designers, in their language: "The object that starts the quest is missing".
        if (activateEntity is null)
            result.LogWarning("Не указан объект, активирующий квест", Validation.Flags.Default);
    }
}

/// <summary>A quest at a building on the farm.</summary>
public class BuildingEntityQuestData : EntityQuestData<BuildingData>;

/// <summary>A quest at a building in the town.</summary>
public class CityBuildingEntityQuestData : EntityQuestData<CityBuildingSlotData>;
