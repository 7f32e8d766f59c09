using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.Services;
using Corvane.Story;

namespace Corvane.World;

/// <summary>Hosts the world behind the screens: its scene, its camera, and the presses that no screen takes.</summary>
public sealed partial class WorldController : UIComponent, IPointerDown, IPointerUp, IPointerDragBegin, IPointerDrag, IPointerScroll, IUpdate, ILateUpdate
{
    /// <summary>Quick hands click more than twice: seconds from one of these clicks to the next.</summary>
    const float NextClickTime = .3f;

    /// <summary>Seconds between two ripples at least.</summary>
    const float RippleInterval = .2f;

    /// <summary>The pointer moves so far before it drags. Displays with fine pixels count it in more of them.</summary>
    const float DragThresholdInches = .1f;

    /// <summary>The ground.</summary>
    public static readonly Plane worldPlane = new(Vector3.UnitY, 0);

    static readonly ShaderValueName TapPosition = "_TapPosition";

    static WorldController? s_instance;

    readonly Cameras _cameras = new();
    readonly NestedLock _lock = new();
    IGestureControl? _currentGestureControl;
    double _tapStart, _lastTap;
    bool _isPressed;

    /// <summary>The last press on the world or click on a sign over it, and what took presses on the world then.</summary>
    (Vector2 Place, double Time, IWorldTool? Tool) _lastPress = (default, double.NegativeInfinity, null);

    /// <summary>Where the player pressed while a screen still closed. That screen took the press, but who drags then means the land.</summary>
    Vector2? _earlyPress;

    float? _lastCameraSize;

    public WorldController()
    {
        CameraController = new(_cameras.TerrainCamera);
        Rect.Anchor = Anchor.Fill;
        // Behind all other UI, so that it gets what nobody else wants.
        With = [new Canvas { Space = CanvasSpace.Screen, SortingOrder = CanvasOrder.World }, new TouchArea()];
    }

    public static WorldController? Instance => s_instance.Alive();

    public WorldCameraController CameraController { get; }

    /// <summary>Where the player presses: with the first finger, or else with the mouse. Null when they don't.</summary>
    public static Vector2? Touch => App.Input.Touches is [var finger, ..] ? finger.Position : App.Input.IsDown(MouseButton.Left) ? App.Input.Mouse : null;

    /// <summary>Fingers on the screen.</summary>
    public static int TouchCount => App.Input.Touches.Length;

    /// <summary>Where the world was last pressed. It goes along with the press.</summary>
    public Vector2 LastTapPoint { get; private set; }

    /// <summary>While it is locked, presses on the world do nothing.</summary>
    public bool Locked => _lock.Locked;

    public LockInstance Lock() => _lock.Lock();

    /// <summary>The cell of the ground, with fractions, under a point of the screen.</summary>
    public Vector2 ScreenToFieldPos(Vector2 point) => CameraController.ScreenToFieldPos(point);

    public Vector2 WorldToScreenPos(Vector3 position) => _cameras.TerrainCamera.WorldToScreen(position).AsVector2();

    public Ray ScreenToRay(Vector2 point) => _cameras.TerrainCamera.ScreenToRay(point);

    /// <inheritdoc cref="WorldCameraController.MoveCameraTo"/>
    /// <param name="worldOffset">From what stands in the middle now.</param>
    public IAwaitable MoveCamera(Vector3 worldOffset, Action<Vector3>? onUpdate = null) => CameraController.MoveCameraTo(CameraController.WorldFocus + worldOffset, onUpdate: onUpdate);

    /// <summary>For a while that somebody else moves it.</summary>
    public void SaveCameraSize() => _lastCameraSize = CameraController.Size;

    /// <summary>Leaves alone a camera that moves already.</summary>
    /// <param name="size">Half the height of what it sees.</param>
    /// <param name="middle">What comes to stand there. Null keeps what does.</param>
    public async Task SetCameraSizeAsync(float size, Vector3? middle = null)
    {
        if (!CameraController.IsMoving)
            await CameraController.MoveCameraTo(middle ?? CameraController.WorldFocus, size);
    }

    /// <summary>Does nothing if none was saved.</summary>
    /// <param name="middle">As in <see cref="SetCameraSizeAsync"/>.</param>
    public Task RestoreCameraSize(Vector3? middle = null) => _lastCameraSize is { } size ? SetCameraSizeAsync(size, middle) : Task.CompletedTask;

    /// <summary>Moves the camera if the entity lies behind a panel at the bottom of the screen, or is cut by a side of it.</summary>
    /// <param name="entity">What was just tapped.</param>
    /// <param name="lowest">The share of the screen's height below which it would be covered.</param>
    public void KeepInSight(EntityBehaviour entity, float lowest)
    {
        const float FromSide = .15f;
        KeepInSight(entity, new(FromSide, lowest), new(1 - FromSide, float.PositiveInfinity));
    }

    /// <summary>Moves the camera if the entity lies outside a part of the window.</summary>
    /// <param name="entity">What was just tapped.</param>
    /// <param name="from">The lower left corner of that part, in shares of the window.</param>
    /// <param name="to">Its upper right corner.</param>
    public void KeepInSight(EntityBehaviour entity, Vector2 from, Vector2 to)
    {
        var (point, size) = (WorldToScreenPos(entity.Object.WorldPosition), App.Window.Size);
        var seen = Vector2.Clamp(point, from * size, to * size);
        if (seen != point)
            CameraController.MoveCameraTo(CameraController.WorldFocus + entity.Object.WorldPosition - FieldSpace.ToWorld(ScreenToFieldPos(seen)), yields: true);
    }

    /// <summary>Moves the camera if the entity lies behind a panel at the bottom of the screen.</summary>
    /// <inheritdoc cref="KeepInSight(EntityBehaviour, float)"/>
    public void LiftAbove(EntityBehaviour entity, float lowest) => KeepInSight(entity, new(float.NegativeInfinity, lowest), new(float.PositiveInfinity));

    /// <summary>Moves the camera to the entity if it stands near an edge of the view or outside.</summary>
    public void BringIntoView(EntityBehaviour entity)
    {
        var place = WorldToScreenPos(entity.Object.WorldPosition) / App.Window.Size;
        if (place.X is < .2f or > .8f || place.Y is < .25f or > .75f)
            CameraController.MoveCameraTo(entity.Object.WorldPosition);
    }

    /// <summary>Hands the press that is under way to somebody else.</summary>
    public void SetGestureControl(IGestureControl? control)
    {
        if (Touch is { } point)
            BeginGesture(control, point, App.Pointers.Now);
    }

    /// <summary>The press that is under way does nothing more, not even when it ends.</summary>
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
            // A press that began on a screen is lifted there, too.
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
        if (Locked || e.Button != MouseButton.Left || CurrentScene is not { } scene)
            return;
        // A click on the land closes an open panel, or opens another.
        if (App.Pointers.IsMeantForAnother(Object, e.Position, scene.WorldTool is { Subject: not null } ? ClickDelay.SecondClickTime : NextClickTime))
            return;
        if (TouchCount > 1)
        {
            // Together with the first finger it zooms.
            if (CanDragCamera)
                SetGestureControl(CameraController);
            return;
        }
        ShowRipple(e.Position);
        // A press catches the ground that still glides.
        CameraController.StopControl(WorldCameraController.ControlCoroutineType.Decelerate);
        bool isSecond = IsSecondClick(e.Position, scene);
        if (isSecond)
            _lastPress.Time = Math.Max(_lastPress.Time, App.Pointers.Now + NextClickTime - ClickDelay.SecondClickTime);
        else
            NotePress(e.Position);
        BeginGesture(isSecond ? null : scene.Tap(e.Position), e.Position, App.Pointers.Now);
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        if (e.Button != MouseButton.Left)
            return;
        // The last frame may have been a while ago.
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
        // A second finger doesn't lead it.
        if (e.Button == MouseButton.Left && e.Position == Touch)
            _currentGestureControl?.PassOver(e.Position);
    }

    void IPointerScroll.OnPointerScroll(PointerEvent e)
    {
        if (!Locked)
            CameraController.Zoom(e.Scroll.Y, e.Position);
    }

    /// <summary>The click before has opened a panel, or opens it yet. Its tools aren't meant by this one, nor what comes to lie there as the view glides. It can only begin a drag.</summary>
    bool IsSecondClick(Vector2 point, GameScene scene) =>
        App.Pointers.Now - _lastPress.Time < ClickDelay.SecondClickTime && App.Pointers.IsSamePlace(point, _lastPress.Place)
        && (ScreenController.Instance.InTransition || scene.WorldTool is { Subject: not null } panel && panel != _lastPress.Tool);

    void NotePress(Vector2 place) => _lastPress = (place, App.Pointers.Now, CurrentScene?.WorldTool);

    void TakeEarlyDrag(Vector2 point)
    {
        if (_earlyPress is not { } from || Vector2.Distance(from, point) <= App.Pointers.DragThreshold || _currentGestureControl != null)
            return;
        var screens = ScreenController.Instance;
        if (Locked || !CanDragCamera || App.Pointers.Gate != null || screens.IsBusy || !screens.IsScreen<MainScreen>() || CurrentScene is not { WorldToolActive: false })
            return;
        _earlyPress = null;
        BeginGesture(CameraController, from, App.Pointers.Now);
    }

    /// <summary>Water answers where it is pressed.</summary>
    void ShowRipple(Vector2 point)
    {
        if (App.Clock.Now - _lastTap < RippleInterval)
            return;
        _lastTap = App.Clock.Now;
        var place = FieldSpace.ToWorld(ScreenToFieldPos(point));
        App.Graphics.Globals.Set(TapPosition, new Vector4(place, (float)(_lastTap % 3600)));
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
        // Whoever is being led somewhere by now no longer means what they have pressed before.
        gesture?.StopGestureControl(LastTapPoint, GestureSeconds, touchUp && !ScreenController.Instance.IsUnderWay);
    }

    /// <summary>Whatever owns the press lets the camera have it once it moves.</summary>
    bool CanDragCamera => _currentGestureControl is null or { stopOnDrag: true } && TutorialSystem.currentStep is not { dragLocked: true };

    float GestureSeconds => (float)(App.Pointers.Now - _tapStart);
}
