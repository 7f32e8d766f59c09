using Corvane.Network;
using Corvane.Services;

namespace Corvane.World;

/// <summary>Manages the world behind the screens: its scene, its camera, and the presses that no screen receives.</summary>
public sealed partial class WorldController : UIComponent, ILateUpdate
{
    /// <summary>The distance that the pointer must move before a drag begins, in inches. In pixels, it depends on the display.</summary>
    const float DragThresholdInches = .1f;

    /// <summary>The plane of the ground, at height 0.</summary>
    public static readonly Plane worldPlane = new(Vector3.UnitY, 0);

    static WorldController? s_instance;

    readonly Cameras _cameras = new();
    readonly NestedLock _lock = new();

    /// <summary>The zoom that <see cref="SaveCameraSize"/> has saved, or null.</summary>
    float? _lastCameraSize;

    public WorldController()
    {
        CameraController = new(_cameras.TerrainCamera);
        Rect.Anchor = Anchor.Fill;
        // Behind all other UI, so that this component receives only events that no screen handles.
        With = [new Canvas { Space = CanvasSpace.Screen, SortingOrder = CanvasOrder.World }, new TouchArea()];
    }

    public static WorldController? Instance => s_instance.Alive();

    public WorldCameraController CameraController { get; }

    /// <summary>Whether presses on the world are ignored because a caller has locked it with <see cref="Lock"/>.</summary>
    public bool Locked => _lock.Locked;

    public LockInstance Lock() => _lock.Lock();

    /// <summary>Returns the position on the ground under a point of the screen, in farm cells with fractions.</summary>
    public Vector2 ScreenToFieldPos(Vector2 point) => CameraController.ScreenToFieldPos(point);

    /// <summary>Returns the point of the ground under a point of the screen, in world units.</summary>
    public Vector3 ScreenToWorldPos(Vector2 point) => FieldSpace.ToWorld(ScreenToFieldPos(point));

    public Vector2 WorldToScreenPos(Vector3 position) => _cameras.TerrainCamera.WorldToScreen(position).AsVector2();

    public Ray ScreenToRay(Vector2 point) => _cameras.TerrainCamera.ScreenToRay(point);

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

    /// <summary>Moves the camera to the entity if it is near an edge of the view or outside.</summary>
    public void BringIntoView(EntityBehaviour entity)
    {
        var position = WorldToScreenPos(entity.Object.WorldPosition) / App.Window.Size;
        if (position.X is < .2f or > .8f || position.Y is < .25f or > .75f)
            CameraController.MoveCameraTo(entity.Object.WorldPosition);
    }

    public void LateUpdate() => CameraController.Update();

    protected override void OnCreate()
    {
        s_instance = this;
        Object.Scene!.Add(_cameras);
        App.Pointers.DragThreshold = MathF.Max(App.Pointers.DragThreshold, MathF.Floor(DragThresholdInches * App.Window.DotsPerInch));
        Own(ClearGlobalComponents);
        Own(App.Pointers.Clicked.Follow(_ => NotePress(App.Pointers.LastPress)));
        Own(App.PauseChanged.Follow(OnApplicationPause));
    }

    /// <summary>Called when the game is minimised or restored. Schedules the reminders for the time in which the player is away, or removes them.</summary>
    static void OnApplicationPause(bool paused)
    {
        if (paused)
            NotificationService.instance?.FillSchedule();
        else
            NotificationService.instance?.ClearAll();
        Connection.Current?.OnApplicationPause(paused).Forget();
    }
}
