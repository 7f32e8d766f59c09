using Corvane.Streets;
using Corvane.World;

namespace Corvane.Story;

/// <summary>Moves the camera to a position, a building or an object on the farm, or along a path.</summary>
public sealed class MoveCameraStep(MoveCameraStepData data, Scenario scenario) : ScenarioStep<MoveCameraStepData>(data, scenario)
{
    bool _isMovePath;

    public override bool TutorialRequired => true;

    static WorldCameraController Camera => WorldController.Instance!.CameraController;

    protected override async Task StartInternal()
    {
        Scenario.Bubbles.CloseAll();
        var move = data.positions;
        Vector3[] path = data.type switch
        {
            MoveCameraStepType.Position => Array.ConvertAll(move.positions, FieldSpace.ToWorldWithHeight),
            MoveCameraStepType.City => [GetPosition(GetEntity(data.citySceneId.citySlot))],
            MoveCameraStepType.Farm => [GetPosition(GetEntity(data.entityData))],
            _ => throw new ArgumentOutOfRangeException(nameof(data), data.type, null),
        };
        float? fromSize = Some(move.fromSize), toSize = Some(move.toSize);
        if (path.Length > 1)
        {
            _isMovePath = true;
            await Camera.MoveCameraPath(path, move.speed, fromSize, toSize, move.ease.GetTweenEase());
            return;
        }
        if (fromSize is { } size)
            Camera.SetCameraSize(size);
        await Camera.MoveCameraTo(path[0], toSize, ease: move.ease.GetTweenEase());
    }

    protected override void SkipInternal() =>
        Camera.StopControl(_isMovePath ? WorldCameraController.ControlCoroutineType.MovePath : WorldCameraController.ControlCoroutineType.Move);

    static float? Some(float size) => size == 0 ? null : size;

    static Vector3 GetPosition(EntityBehaviour? entity) => entity?.Object.WorldPosition ?? throw new AbortScenarioException("No entity to move");
}

/// <summary>Makes a character walk along a path.</summary>
public sealed class MoveCharacterStep(MoveCharacterStepData data, Scenario scenario) : ScenarioStep<MoveCharacterStepData>(data, scenario)
{
    protected override async Task StartInternal()
    {
        var character = await Scenario.GetObject<CharacterBehaviour>(data.character) ?? throw new AbortScenarioException($"No character {data.character.name}");
        await character.MovePath(Array.ConvertAll(data.positions, FieldSpace.ToWorldWithHeight));
        if (character.IsDestroyed)
            return;
        character.LookAtViewer();
        if (data.destroyOnComplete)
            Scenario.DestroyObject(data.character, character);
    }
}

/// <summary>Moves an object along a path.</summary>
public sealed class MoveObjectStep(MoveObjectStepData data, Scenario scenario) : ScenarioStep<MoveObjectStepData>(data, scenario)
{
    protected override async Task StartInternal()
    {
        var thing = await Scenario.GetObject(data.entity) ?? throw new AbortScenarioException($"No object {data.entity.name}");
        var path = Array.ConvertAll(data.positions, FieldSpace.ToWorldWithHeight);
        thing.WorldPosition = path[0];
        if (data.speed > 0 && path.Length > 1)
            await thing.FollowPath(path, Utils.GetMoveDuration(path, data.speed), new() { Forward = -Vector3.UnitZ, LookAhead = .01f }, Ease.Linear).Ended;
        else
            thing.WorldPosition = path[^1];
        if (data.destroyOnComplete && !thing.IsDestroyed)
            Scenario.DestroyObject(data.entity, thing);
    }
}
