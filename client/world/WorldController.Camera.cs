namespace Corvane.World;

// Moves and zooms the camera for screens and tutorials. Sizes are half the height of the view, in world units.
public sealed partial class WorldController
{
    /// <summary>The minimum distance between an entity and the left or right edge of the window, as a fraction of the window's width.</summary>
    const float SideMargin = .15f;

    /// <summary>The size that <see cref="SaveCameraSize"/> has saved last, or null. It can be restored several times.</summary>
    float? _lastCameraSize;

    /// <inheritdoc cref="WorldCameraController.MoveCameraTo"/>
    /// <param name="worldOffset">The distance from the current centre of the view, in world units.</param>
    public IAwaitable MoveCamera(Vector3 worldOffset, Action<Vector3>? onUpdate = null) =>
        CameraController.MoveCameraTo(CameraController.WorldFocus + worldOffset, onUpdate: onUpdate);

    public void SaveCameraSize() => _lastCameraSize = CameraController.Size;

    /// <summary>Returns smoothly to the saved size. Does nothing if there is none, or if the game is already moving the camera.</summary>
    public Task RestoreCameraSize(Vector3? middle = null) => _lastCameraSize is { } size ? SetCameraSizeAsync(size, middle) : Task.CompletedTask;

    /// <summary>Zooms the camera smoothly to a size. Does nothing if the game is already moving the camera, so that it isn't interrupted.</summary>
    /// <param name="middle">The new centre of the view, or null to keep the current one.</param>
    public async Task SetCameraSizeAsync(float size, Vector3? middle = null)
    {
        if (!CameraController.IsMoving)
            await CameraController.MoveCameraTo(middle ?? CameraController.WorldFocus, size);
    }

    /// <summary>Moves the camera if a panel at the bottom of the window covers the entity, or if the entity is too close to the left or right edge.</summary>
    /// <param name="lowest">The height of the panel, as a fraction of the window's height.</param>
    public void KeepInSight(EntityBehaviour entity, float lowest) =>
        KeepInSight(entity, new(SideMargin, lowest), new(1 - SideMargin, float.PositiveInfinity));

    /// <summary>Moves the camera if a panel at the bottom of the window covers the entity. Its height is a fraction of the window's height.</summary>
    public void KeepAbove(EntityBehaviour entity, float height) => KeepInSight(entity, new(float.NegativeInfinity, height), new(float.PositiveInfinity));

    /// <summary>Moves the camera if the entity is outside a part of the window, just far enough to bring it back.</summary>
    /// <remarks>The lower left and the upper right corner of that part are fractions of the window's size.</remarks>
    public void KeepInSight(EntityBehaviour entity, Vector2 from, Vector2 to)
    {
        var position = entity.Object.WorldPosition;
        Vector2 point = WorldToScreenPos(position), size = App.Window.Size;
        var wanted = Vector2.Clamp(point, from * size, to * size);
        if (wanted != point)
            // The view moves by the distance on the ground between the wanted point and the entity.
            CameraController.Nudge(CameraController.WorldFocus + position - ScreenToWorldPos(wanted));
    }

    /// <summary>Moves the camera until the entity is at the centre of the window, unless it is already far enough from all edges.</summary>
    public void CenterIfNearEdge(EntityBehaviour entity)
    {
        var position = WorldToScreenPos(entity.Object.WorldPosition) / App.Window.Size;
        if (position.X is < .2f or > .8f || position.Y is < .25f or > .75f)
            CameraController.MoveCameraTo(entity.Object.WorldPosition);
    }
}
