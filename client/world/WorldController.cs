using Corvane.Network;
using Corvane.Story;

namespace Corvane.World;

/// <summary>Hosts the world behind the screens: its scene, its camera, and the presses that no screen takes.</summary>
public sealed partial class WorldController : UIComponent, IPointerDown, IPointerUp, IPointerDragBegin, IPointerDrag, IPointerScroll, IUpdate, ILateUpdate, ILockable
{
    /// <summary>Seconds between two ripples at least.</summary>
    const float RippleInterval = .2f;

    static readonly ShaderValueName TapPosition = "_TapPosition";

    static WorldController? s_instance;

    readonly Cameras _cameras = new();
    IGestureControl? _currentGestureControl;
    double _tapStart, _lastRipple;
    int _locks;
    float? _lastCameraSize;

    /// <summary>What stood in the middle before a panel opened, and what comes to stand there again.</summary>
    Vector3? _seenFrom, _returnsTo;

    public WorldController()
    {
        CameraController = new(_cameras.TerrainCamera);
        Rect.Anchor = Anchor.Fill;
        // Behind all other UI, so that it gets what nobody else wants.
        With = [new Canvas { Space = CanvasSpace.Screen, SortingOrder = CanvasOrder.World }, new TouchArea()];
    }

    public static WorldController? Instance => s_instance.Alive();

    public WorldCameraController CameraController { get; }

    /// <summary>While it is locked, presses on the world do nothing.</summary>
    public bool Locked => _locks > 0;

    public LockInstance Lock()
    {
        _locks++;
        return new(this);
    }

    void ILockable.Unlock(LockInstance token) => _locks--;

    /// <summary>The cell of the ground, with fractions, under a point of the screen.</summary>
    public Vector2 ScreenToFieldPos(Vector2 point) => CameraController.ScreenToFieldPos(point);

    public Vector2 WorldToScreenPos(Vector3 position) => _cameras.TerrainCamera.WorldToScreen(position).AsVector2();

    public Ray ScreenToRay(Vector2 point) => _cameras.TerrainCamera.ScreenToRay(point);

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

    /// <summary>Moves the camera if the entity lies behind a panel at the bottom of the screen.</summary>
    /// <param name="entity">What was just tapped.</param>
    /// <param name="lowest">The share of the screen's height below which it would be covered.</param>
    public void KeepInSight(EntityBehaviour entity, float lowest)
    {
        if (GetWayAbove(entity, lowest) is not { } way)
            return;
        // A panel that opens while another closes begins where that one began.
        _seenFrom ??= _returnsTo ?? CameraController.WorldFocus;
        CameraController.MoveCameraTo(CameraController.WorldFocus + way);
    }

    /// <summary>The same, for good.</summary>
    /// <inheritdoc cref="KeepInSight"/>
    public void LiftAbove(EntityBehaviour entity, float lowest)
    {
        if (GetWayAbove(entity, lowest) is { } way)
            CameraController.MoveCameraTo(CameraController.WorldFocus + way);
    }

    /// <summary>Takes back what <see cref="KeepInSight"/> has moved.</summary>
    public async Task GiveViewBack()
    {
        if (_seenFrom is not { } focus)
            return;
        (_seenFrom, _returnsTo) = (null, focus);
        await CameraController.MoveCameraTo(focus);
        _returnsTo = null;
    }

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
        if (App.Input.IsDown(MouseButton.Left))
            BeginGesture(control, App.Input.Mouse, App.Pointers.Now);
    }

    /// <summary>The press that is under way does nothing more, not even when it ends.</summary>
    public void StopCurrentGesture() => _currentGestureControl = null;

    public void Update()
    {
        UpdateGesture();
        // A press that began on a screen is lifted there, too.
        if (!App.Input.IsDown(MouseButton.Left))
            EndGesture(touchUp: true);
    }

    public void LateUpdate() => CameraController.Update();

    protected override void OnCreate()
    {
        s_instance = this;
        Object.Scene!.Add(_cameras);
        Own(ClearGlobalComponents);
        Own(App.PauseChanged.Follow(OnApplicationPause));
    }

    static void OnApplicationPause(bool paused) => Connection.Current?.OnApplicationPause(paused).Forget();

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (Locked || e.Button != MouseButton.Left || CurrentScene is not { } scene)
            return;
        ShowRipple(e.Position);
        // A press catches the ground that still glides.
        CameraController.StopControl(WorldCameraController.ControlCoroutineType.Decelerate);
        BeginGesture(scene.Tap(e.Position), e.Position, App.Pointers.Now);
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        if (e.Button != MouseButton.Left)
            return;
        // The last frame may have been a while ago.
        UpdateGesture();
        EndGesture(touchUp: true);
    }

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e)
    {
        if (Locked || CurrentScene == null || e.Button != MouseButton.Left || _currentGestureControl is not (null or { stopOnDrag: true }) || TutorialSystem.currentStep is { dragLocked: true })
            return;
        // Where players have gone themselves, they stay.
        _seenFrom = null;
        BeginGesture(CameraController, e.PressPosition, App.Pointers.Now - e.PressTime);
    }

    void IPointerDrag.OnPointerDrag(PointerEvent e)
    {
        if (e.Button == MouseButton.Left)
            _currentGestureControl?.PassOver(e.Position);
    }

    void IPointerScroll.OnPointerScroll(PointerEvent e)
    {
        if (!Locked)
            CameraController.Zoom(e.Scroll.Y, e.Position);
    }

    /// <summary>Water answers where it is pressed.</summary>
    void ShowRipple(Vector2 point)
    {
        if (App.Clock.Now - _lastRipple < RippleInterval)
            return;
        _lastRipple = App.Clock.Now;
        var place = FieldSpace.ToWorld(ScreenToFieldPos(point));
        App.Graphics.Globals.Set(TapPosition, new Vector4(place, (float)(_lastRipple % 3600)));
    }

    void BeginGesture(IGestureControl? control, Vector2 point, double since)
    {
        EndGesture(touchUp: false);
        _currentGestureControl = control;
        _tapStart = since;
        control?.StartGestureControl(point);
    }

    void UpdateGesture()
    {
        if (_currentGestureControl is { } gesture && !gesture.UpdateGestureControl(App.Input.Mouse, GestureSeconds) && _currentGestureControl == gesture)
            EndGesture(touchUp: false);
    }

    void EndGesture(bool touchUp)
    {
        var gesture = _currentGestureControl;
        _currentGestureControl = null;
        gesture?.StopGestureControl(App.Input.Mouse, GestureSeconds, touchUp);
    }

    float GestureSeconds => (float)(App.Pointers.Now - _tapStart);

    /// <summary>Null when nothing covers it.</summary>
    Vector3? GetWayAbove(EntityBehaviour entity, float lowest)
    {
        var point = WorldToScreenPos(entity.Object.WorldPosition);
        float edge = App.Window.Size.Y * lowest;
        return point.Y >= edge ? null : entity.Object.WorldPosition - FieldSpace.ToWorld(ScreenToFieldPos(point with { Y = edge }));
    }
}
