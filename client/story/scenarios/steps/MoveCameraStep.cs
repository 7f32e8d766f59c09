/*
 * Turns the step's target into world points and hands them to the camera controller, as a path if
 * there are several, otherwise as a single move.
 */
using Corvane.World;

namespace Corvane.Story;

/// <summary>Moves the camera to a position, a building or an object on the farm, or along a path.</summary>
public sealed class MoveCameraStep(MoveCameraStepData data, Scenario scenario) : ScenarioStep<MoveCameraStepData>(data, scenario)
{
    /// <summary>
    /// Set before the camera starts to move, because SkipInternal uses it to stop the matching kind
    /// of coroutine.
    /// </summary>
    bool _isMovePath;

    public override bool TutorialRequired => true;

    static WorldCameraController Camera => WorldController.Instance!.CameraController;

    protected override async Task StartInternal()
    {
        Scenario.Bubbles.CloseAll();
        var move = data.positions;
        // Only Position can give several points, so three positions make a path, while a building
        // or farm object is one point.
        Vector3[] path = data.type switch
        {
            MoveCameraStepType.Position => Array.ConvertAll(move.positions, FieldSpace.ToWorldWithHeight),
            MoveCameraStepType.City => [GetPosition(GetEntity(data.citySceneId.citySlot))],
            MoveCameraStepType.Farm => [GetPosition(GetEntity(data.entityData))],
            _ => throw new ArgumentOutOfRangeException(nameof(data), data.type, null),
        };
        _isMovePath = path.Length > 1;
        if (_isMovePath)
        {
            await Camera.MoveCameraPath(path, move.speed, move.StartSize, move.EndSize, move.ease.GetTweenEase());
            return;
        }
        // The single move takes only an end size, so a start size is applied beforehand.
        if (move.StartSize is { } size)
            Camera.SetCameraSize(size);
        await Camera.MoveCameraTo(path[0], move.EndSize, ease: move.ease.GetTweenEase());
    }

    protected override void SkipInternal() =>
        Camera.StopControl(_isMovePath ? WorldCameraController.ControlCoroutineType.MovePath : WorldCameraController.ControlCoroutineType.Move);

    /// <summary>
    /// A missing entity throws before the camera moves, but after the bubbles have closed.
    /// </summary>
    static Vector3 GetPosition(EntityBehaviour? entity) => entity?.Object.WorldPosition ?? throw new AbortScenarioException("No entity to move");
}
