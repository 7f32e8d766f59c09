using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.World;

/// <summary>Manages the world behind the screens: its scene, its camera, and the presses that no screen receives.</summary>
public sealed partial class WorldController : UIComponent, IPointerDown, IPointerUp, IPointerDragBegin, IPointerDrag, IPointerScroll, IUpdate, ILateUpdate
{
    /// <summary>The minimum time between two ripples on the water, in seconds.</summary>
    const float RippleInterval = .2f;

    /// <summary>The distance that the pointer must move before a drag begins, in inches. In pixels, it depends on the display.</summary>
    const float DragThresholdInches = .1f;

    /// <summary>The plane of the ground, at height 0.</summary>
    public static readonly Plane worldPlane = new(Vector3.UnitY, 0);

    static readonly ShaderValueName TapPosition = "_TapPosition";

    static WorldController? s_instance;

    readonly Cameras _cameras = new();
    readonly NestedLock _lock = new();
    IGestureControl? _currentGestureControl;
    double _tapStart, _lastTap;
    bool _isPressed;

    /// <summary>The last press on the world or click on any other object: its position on the screen, its time, and the tool that was active.</summary>
    (Vector2 Place, double Time, IWorldTool? Tool) _lastPress = (default, double.NegativeInfinity, null);

    /// <summary>The position at which a press began during a screen transition, or null. Such a press can only move the camera.</summary>
    Vector2? _earlyPress;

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

    /// <summary>The position of the first finger on the screen, or of the mouse while its left button is down. Null if nothing is pressed.</summary>
    public static Vector2? Touch => App.Input.Touches is [var finger, ..] ? finger.Position : App.Input.IsDown(MouseButton.Left) ? App.Input.Mouse : null;

    /// <summary>The number of fingers on the screen.</summary>
    public static int TouchCount => App.Input.Touches.Length;

    /// <summary>The position of the pointer during the current press, or at the end of the last one, in screen pixels.</summary>
    public Vector2 LastTapPoint { get; private set; }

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

    /// <summary>Zooms the camera smoothly. Does nothing if the camera is already moving.</summary>
    /// <param name="size">Half the height of the view, in world units.</param>
    /// <param name="middle">The new centre of the view, or null to keep the current one.</param>
    public async Task SetCameraSizeAsync(float size, Vector3? middle = null)
    {
        if (!CameraController.IsMoving)
            await CameraController.MoveCameraTo(middle ?? CameraController.WorldFocus, size);
    }

    /// <summary>Returns smoothly to the zoom that <see cref="SaveCameraSize"/> has saved. Does nothing if none was saved.</summary>
    /// <param name="middle">The new centre of the view, or null to keep the current one.</param>
    public Task RestoreCameraSize(Vector3? middle = null) => _lastCameraSize is { } size ? SetCameraSizeAsync(size, middle) : Task.CompletedTask;

    /// <summary>Moves the camera if a panel at the bottom of the screen covers the entity, or if the entity is too close to the left or right edge.</summary>
    /// <param name="entity">The entity that must stay visible.</param>
    /// <param name="lowest">The height of the panel, as a fraction of the screen's height.</param>
    public void KeepInSight(EntityBehaviour entity, float lowest)
    {
        const float FromSide = .15f;
        KeepInSight(entity, new(FromSide, lowest), new(1 - FromSide, float.PositiveInfinity));
    }

    /// <summary>Moves the camera if the entity is outside a part of the window, just far enough to bring it back.</summary>
    /// <param name="entity">The entity that must stay visible.</param>
    /// <param name="from">The lower left corner of that part, as fractions of the window's size.</param>
    /// <param name="to">The upper right corner of that part.</param>
    public void KeepInSight(EntityBehaviour entity, Vector2 from, Vector2 to)
    {
        var (point, size) = (WorldToScreenPos(entity.Object.WorldPosition), App.Window.Size);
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

    /// <summary>Passes the current press to another object. Null cancels the press. Does nothing if nothing is pressed.</summary>
    public void SetGestureControl(IGestureControl? control)
    {
        if (Touch is { } point)
            BeginGesture(control, point, App.Pointers.Now);
    }

    /// <summary>Cancels the current press. Its release is ignored, too.</summary>
    public void StopCurrentGesture() => _currentGestureControl = null;

    public void Update()
    {
        if (Touch is { } point)
        {
            if (!_isPressed && ScreenController.Instance.InTransition)
                _earlyPress = point;
            TakeEarlyDrag(point);
            UpdateGesture(point);
        }
        else
        {
            _earlyPress = null;
            // If the press began on a screen, OnPointerUp isn't called here, so the gesture must end now.
            EndGesture(touchUp: true);
        }
        _isPressed = Touch != null;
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

    static void OnApplicationPause(bool paused)
    {
        if (paused)
            NotificationService.instance?.FillSchedule();
        else
            NotificationService.instance?.ClearAll();
        Connection.Current?.OnApplicationPause(paused).Forget();
    }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (e.Button != MouseButton.Left || CurrentScene is not { } scene)
            return;
        if (Locked)
        {
            App.Pointers.Ignore(Object, "the world is locked");
            return;
        }
        // While a panel is open, a click on the world closes it. So accidental clicks are ignored for longer.
        if (App.Pointers.IsMeantForAnother(Object, e.Position, scene.WorldTool is { Subject: not null } ? ClickTimes.Second : ClickTimes.Next))
        {
            App.Pointers.Ignore(Object, "the quick clicks before it were on something else");
            return;
        }
        if (TouchCount > 1)
        {
            // With a second finger, the camera takes over the press, because two fingers zoom.
            if (CanDragCamera)
                SetGestureControl(CameraController);
            return;
        }
        ShowRipple(e.Position);
        // A press stops the camera if it is still gliding after a drag.
        CameraController.StopControl(WorldCameraController.ControlCoroutineType.Decelerate);
        bool isSecond = IsSecondClick(e.Position, scene);
        if (isSecond)
        {
            App.Pointers.Ignore(Object, "the click before it opened a panel, so that it can only begin a drag");
            _lastPress.Time = Math.Max(_lastPress.Time, App.Pointers.Now + ClickTimes.Next - ClickTimes.Second);
        }
        else
            NotePress(e.Position);
        BeginGesture(isSecond ? null : scene.Tap(e.Position), e.Position, App.Pointers.Now);
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        if (e.Button != MouseButton.Left)
            return;
        // In a slow frame, the pointer may have moved since the last update.
        UpdateGesture(Touch ?? e.Position);
        if (Touch == null)
            EndGesture(touchUp: true);
    }

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e)
    {
        if (Locked || CurrentScene == null || e.Button != MouseButton.Left || !CanDragCamera)
            return;
        BeginGesture(CameraController, e.PressPosition, App.Pointers.Now - e.PressTime);
    }

    void IPointerDrag.OnPointerDrag(PointerEvent e)
    {
        // Only the first finger guides the gesture.
        if (e.Button == MouseButton.Left && e.Position == Touch)
            _currentGestureControl?.PassOver(e.Position);
    }

    void IPointerScroll.OnPointerScroll(PointerEvent e)
    {
        if (!Locked)
            CameraController.Zoom(e.Scroll.Y, e.Position);
    }

    /// <summary>Returns whether a press belongs to a double click whose first click opened a panel or screen. Such a press may only begin a drag.</summary>
    bool IsSecondClick(Vector2 point, GameScene scene) =>
        App.Pointers.IsSecondClick(_lastPress.Time) && App.Pointers.AreNear(point, _lastPress.Place)
        && (ScreenController.Instance.InTransition || scene.WorldTool is { Subject: not null } panel && panel != _lastPress.Tool);

    void NotePress(Vector2 position) => _lastPress = (position, App.Pointers.Now, CurrentScene?.WorldTool);

    void TakeEarlyDrag(Vector2 point)
    {
        if (_earlyPress is not { } from || Vector2.Distance(from, point) <= App.Pointers.DragThreshold || _currentGestureControl != null)
            return;
        var screens = ScreenController.Instance;
        if (Locked
            || !CanDragCamera
            || App.Pointers.Gate != null
            || screens.IsBusy
            || !screens.IsScreen<MainScreen>()
            || CurrentScene is not { WorldToolActive: false })
            return;
        _earlyPress = null;
        BeginGesture(CameraController, from, App.Pointers.Now);
    }

    /// <summary>Starts a ripple at a point of the screen. Only water shows it.</summary>
    void ShowRipple(Vector2 point)
    {
        if (App.Clock.Now - _lastTap < RippleInterval)
            return;
        _lastTap = App.Clock.Now;
        var position = ScreenToWorldPos(point);
        App.Graphics.Globals.Set(TapPosition, new Vector4(position, (float)(_lastTap % 3600)));
    }

    void BeginGesture(IGestureControl? control, Vector2 point, double since)
    {
        EndGesture(touchUp: false);
        (_currentGestureControl, _tapStart, LastTapPoint) = (control, since, point);
        control?.StartGestureControl(point);
    }

    void UpdateGesture(Vector2 point)
    {
        LastTapPoint = point;
        if (_currentGestureControl is { } gesture && !gesture.UpdateGestureControl(point, GestureSeconds) && _currentGestureControl == gesture)
            EndGesture(touchUp: false);
    }

    void EndGesture(bool touchUp)
    {
        var gesture = _currentGestureControl;
        _currentGestureControl = null;
        // While the game takes the player to another screen, a release no longer counts as a click.
        gesture?.StopGestureControl(LastTapPoint, GestureSeconds, touchUp && !ScreenController.Instance.IsNavigating);
    }

    /// <summary>Whether a drag may move the camera. False if the current gesture uses the drag itself, or if a tutorial forbids it.</summary>
    bool CanDragCamera => _currentGestureControl is null or { stopOnDrag: true } && TutorialSystem.currentStep is not { dragLocked: true };

    float GestureSeconds => (float)(App.Pointers.Now - _tapStart);
}
