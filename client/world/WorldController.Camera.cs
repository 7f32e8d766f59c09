namespace Corvane.World;

// Moves and zooms the camera for screens and tutorials.
public sealed partial class WorldController
{
    float? _lastCameraSize;

    /// <inheritdoc cref="WorldCameraController.MoveCameraTo"/>
    /// <param name="worldOffset">The distance from the current centre of the view, in world units.</param>
    public IAwaitable MoveCamera(Vector3 worldOffset, Action<Vector3>? onUpdate = null) =>
        CameraController.MoveCameraTo(CameraController.WorldFocus + worldOffset, onUpdate: onUpdate);

    /// <summary>Saves the camera's zoom for <see cref="RestoreCameraSize"/>.</summary>
    public void SaveCameraSize() => _lastCameraSize = CameraController.Size;

    /// <summary>Zooms the camera smoothly and, unless it is null, moves to a new centre. Does nothing if the camera is already moving.</summary>
    public async Task SetCameraSizeAsync(float size, Vector3? middle = null)
    {
        if (!CameraController.IsMoving)
            await CameraController.MoveCameraTo(middle ?? CameraController.WorldFocus, size);
    }

    /// <summary>Returns smoothly to the zoom that <see cref="SaveCameraSize"/> has saved. Does nothing if none was saved.</summary>
    public Task RestoreCameraSize(Vector3? middle = null) => _lastCameraSize is { } size ? SetCameraSizeAsync(size, middle) : Task.CompletedTask;

    /// <summary>Moves the camera if a panel at the bottom of the screen covers the entity, or if the entity is too close to the left or right edge.</summary>
    /// <remarks><paramref name="lowest"/> is the height of the panel, as a fraction of the screen's height.</remarks>
    public void KeepInSight(EntityBehaviour entity, float lowest)
    {
        const float FromSide = .15f;
        KeepInSight(entity, new(FromSide, lowest), new(1 - FromSide, float.PositiveInfinity));
    }

    /// <summary>Moves the camera if the entity is outside a part of the window, just far enough to bring it back.</summary>
    /// <remarks>The corners of that part are fractions of the window's size.</remarks>
    public void KeepInSight(EntityBehaviour entity, Vector2 from, Vector2 to)
    {
        Vector2 point = WorldToScreenPos(entity.Object.WorldPosition), size = App.Window.Size;
        var seen = Vector2.Clamp(point, from * size, to * size);
        if (seen != point)
            CameraController.MoveCameraTo(CameraController.WorldFocus + entity.Object.WorldPosition - ScreenToWorldPos(seen), yields: true);
    }

    /// <summary>Moves the camera if a panel at the bottom of the screen covers the entity. Ignores the left and right edges.</summary>
    /// <inheritdoc cref="KeepInSight(EntityBehaviour, float)"/>
    public void KeepAbovePanel(EntityBehaviour entity, float lowest) => KeepInSight(entity, new(float.NegativeInfinity, lowest), new(float.PositiveInfinity));

    /// <summary>Centres the entity if it is near an edge of the window or outside.</summary>
    public void BringIntoView(EntityBehaviour entity)
    {
        var position = WorldToScreenPos(entity.Object.WorldPosition) / App.Window.Size;
        if (position.X is < .2f or > .8f || position.Y is < .25f or > .75f)
            CameraController.MoveCameraTo(entity.Object.WorldPosition);
    }
}
