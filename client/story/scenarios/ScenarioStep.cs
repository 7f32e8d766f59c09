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

/// <summary>One step of a scene that plays.</summary>
public abstract class ScenarioStep(Scenario scenario)
{
    public ScenarioStepState State { get; private set; }

    /// <summary>What it ended with, if it couldn't be played.</summary>
    public Exception? Failure { get; private set; }

    public bool IsActive => State == ScenarioStepState.InProgress;

    public bool IsSkipped => State == ScenarioStepState.Skipped;

    /// <summary>It goes on when the player does something.</summary>
    public virtual bool WaitPlayerAction => false;

    public virtual bool CanStart => State == ScenarioStepState.NotStarted;

    /// <summary>It needs the player's undivided attention.</summary>
    public virtual bool TutorialRequired => false;

    protected Scenario Scenario => scenario;

    public static ScenarioStep Create(ScenarioStepData data, Scenario scenario) => data switch
    {
        RainStepData rain => new RainStep(rain, scenario),
        MoveCameraStepData move => new MoveCameraStep(move, scenario),
        MoveCharacterStepData move => new MoveCharacterStep(move, scenario),
        PlayAnimationStepData animation => new PlayAnimationStep(animation, scenario),
        ShowMessageStepData message => new ShowMessageStep(message, scenario),
        SpawnObjectStepData spawn => new SpawnObjectStep(spawn, scenario),
        WaitStepData wait => new WaitStep(wait, scenario),
        ShowSceneMessageStepData message => new ShowSceneMessageStep(message, scenario),
        DestroyObjectStepData destroy => new DestroyObjectStep(destroy, scenario),
        ShowBlackScreenStepData screen => new ShowScreenStep<Gui.Story.BlackScreen, ShowBlackScreenStepData>(screen, scenario),
        ShowImageScreenStepData screen => new ShowScreenStep<Gui.Story.ImageScreen, ShowImageScreenStepData>(screen, scenario),
        HighlightDistrictStepData district => new HighlightDistrictStep(district, scenario),
        SetEntityActiveStepData entity => new SetEntityActiveStep(entity, scenario),
        MoveObjectStepData move => new MoveObjectStep(move, scenario),
        HideDoghouseConstructStepData doghouse => new HideDoghouseConstructStep(doghouse, scenario),
        PlaySoundOnceStepData sound => new PlaySoundOnceStep(sound, scenario),
        _ => throw new NotSupportedException($"Nothing plays a {data.GetType().Name}"),
    };

    /// <summary>The scene begins.</summary>
    public virtual void OnScenarioStart() { }

    /// <summary>The scene is over, whatever has become of this step.</summary>
    public virtual void OnScenarioFinish() { }

    public async Task Start()
    {
        if (!CanStart)
            throw new AbortScenarioException("Can't start scenario step");
        State = ScenarioStepState.InProgress;
        try
        {
            await StartInternal();
        }
        catch (Exception failure)
        {
            if (!IsSkipped)
                (State, Failure) = (ScenarioStepState.Aborted, failure);
            throw;
        }
        if (!IsSkipped)
            State = ScenarioStepState.Completed;
    }

    public void Skip()
    {
        if (!IsActive)
            return;
        State = ScenarioStepState.Skipped;
        SkipInternal();
    }

    protected abstract Task StartInternal();

    protected virtual void SkipInternal() { }

    /// <summary>Something of the town or the farm.</summary>
    protected static EntityBehaviour? GetEntity(SceneId id) => id.As<EntityBehaviour>();

    /// <summary>Null also for what only the scene knows.</summary>
    internal static EntityBehaviour? GetEntity(EntityStepData data) => data.entityType switch
    {
        PlayAnimationStepData.EntityType.CitySlot => GetEntity(data.citySlot),
        PlayAnimationStepData.EntityType.TaleEntity when data.taleEntity is { } thing => GameSceneTales.Get()?.GetEntity(thing),
        _ => null,
    };

    protected static EntityBehaviour? GetEntity(PlayerEntityData? data) => data is null ? null : GameScenePlayerMap.Get()?.GetEntities(data.itemId).FirstOrDefault();

    /// <summary>Scenes are written in cells: to the right, up, and towards the viewer.</summary>
    internal static Vector3 ToWorld(Vector3 cell) => FieldSpace.ToWorld(new(cell.X, cell.Z)) with { Y = cell.Y };

    protected static Vector3[] ToWorld(Vector3[] cells) => Array.ConvertAll(cells, ToWorld);

    /// <summary>In degrees.</summary>
    protected static void Turn(SceneObject thing, Vector3 rotation)
    {
        if (rotation != default)
            thing.Rotation = Rotation.FromDegrees(rotation.X, rotation.Y, rotation.Z);
    }
}

/// <summary>A step with its configuration.</summary>
public abstract class ScenarioStep<T>(T data, Scenario scenario) : ScenarioStep(scenario) where T : ScenarioStepData
{
    public T data { get; } = data;

    /// <summary>What comes after a step that was skipped or has failed never begins.</summary>
    public override bool CanStart => base.CanStart && this.data.Parents.All(parent => Scenario.GetStep(parent) is { State: ScenarioStepState.Completed });
}
