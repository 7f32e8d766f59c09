using Corvane.Farm;
using Corvane.World;

namespace Corvane.Story;

public enum ScenarioStepState
{
    NotStarted = 0,
    InProgress = 1,
    Completed = 2,
    Aborted = 3,
    Skipped = 4,
}

/// <summary>Plays one step of a scenario.</summary>
public abstract class ScenarioStep(Scenario scenario)
{
    public ScenarioStepState State { get; private set; }

    public Exception? Failure { get; private set; }

    public bool IsActive => State == ScenarioStepState.InProgress;

    public bool IsSkipped => State == ScenarioStepState.Skipped;

    /// <summary>Whether the step ends when the player has clicked or a screen has closed.</summary>
    public virtual bool WaitPlayerAction => false;

    public virtual bool CanStart => State == ScenarioStepState.NotStarted;

    /// <summary>Whether the player can do nothing else during the step. The whole scenario then runs as a tutorial.</summary>
    public virtual bool TutorialRequired => WaitPlayerAction;

    protected Scenario Scenario => scenario;

    public virtual void OnScenarioStart() { }

    /// <summary>Called when the scenario has ended, even if this step was skipped, has failed or never started.</summary>
    public virtual void OnScenarioFinish() { }

    /// <summary>Plays the step and waits for its end. If it is skipped in the meantime, it stays skipped.</summary>
    public async Task Start()
    {
        if (!CanStart)
            throw new AbortScenarioException("Can't start scenario step");
        State = ScenarioStepState.InProgress;
        try
        {
            await StartInternal();
        }
        catch (Exception failure) when (IsActive)
        {
            State = ScenarioStepState.Aborted;
            Failure = failure;
            throw;
        }
        if (IsActive)
            State = ScenarioStepState.Completed;
    }

    /// <summary>Ends the step early if it is in progress.</summary>
    public void Skip()
    {
        if (!IsActive)
            return;
        State = ScenarioStepState.Skipped;
        SkipInternal();
    }

    protected abstract Task StartInternal();

    /// <summary>Ends what <see cref="StartInternal"/> is waiting for, such as a movement of the camera. That method then continues.</summary>
    protected virtual void SkipInternal() { }

    /// <summary>Returns the building or other entity with this id, or null if it isn't in the world.</summary>
    protected static EntityBehaviour? GetEntity(SceneId id) => id.As<EntityBehaviour>();

    protected static EntityBehaviour? GetEntity(PlayerEntityData? data) =>
        data is null ? null : GameScenePlayerMap.Get()?.GetEntities(data.itemId).FirstOrDefault();

    /// <summary>Returns the entity that a step is about. Null if it isn't in the world, or if the step is about an object that the scenario created.</summary>
    internal static EntityBehaviour? GetEntity(EntityStepData data) => data.entityType switch
    {
        PlayAnimationStepData.EntityType.CitySlot => GetEntity(data.citySlot),
        PlayAnimationStepData.EntityType.TaleEntity when data.taleEntity is { } thing => GameSceneTales.Get()?.GetEntity(thing),
        _ => null,
    };

    /// <summary>Returns the object that a step is about, which is an entity or was created by an earlier step. Null if it doesn't exist.</summary>
    protected SceneObject? FindObject(EntityStepData data) =>
        data.entityType == PlayAnimationStepData.EntityType.Saved ? Scenario.GetObject(data.savedObject) : GetEntity(data)?.Object;

    /// <summary>Puts an object at a position from the scenario's record, and turns it.</summary>
    /// <param name="rotation">The angles in degrees. Zero keeps the current rotation.</param>
    protected static void Place(SceneObject thing, Vector3 cell, Vector3 rotation)
    {
        thing.WorldPosition = FieldSpace.ToWorldWithHeight(cell);
        if (rotation != default)
            thing.Rotation = Rotation.FromDegrees(rotation.X, rotation.Y, rotation.Z);
    }
}

/// <summary>The base class for steps, with the data of the step from the scenario's record.</summary>
public abstract class ScenarioStep<T>(T data, Scenario scenario) : ScenarioStep(scenario) where T : ScenarioStepData
{
    public T data { get; } = data;

    /// <summary>Whether the step hasn't started yet and all its parents are completed. Steps after a skipped or failed one never start.</summary>
    public override bool CanStart => base.CanStart && this.data.Parents.All(parent => Scenario.GetStep(parent) is { State: ScenarioStepState.Completed });
}
