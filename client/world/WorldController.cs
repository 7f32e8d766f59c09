using Corvane.Gui;

namespace Corvane;

/// <summary>Hosts the world behind the screens: its scene, its camera, and the presses that no screen takes.</summary>
public sealed class WorldController : UIComponent, IPointerDown, IPointerUp, IPointerDragBegin, IPointerScroll, IUpdate, ILateUpdate, ILockable
{
    static WorldController? s_instance;

    readonly Camera _camera = new() { Background = Color.Hex(0x4CBFDC), Orthographic = true, Near = 20, Far = 200 };
    IGestureControl? _gesture;
    double _gestureStart;
    int _locks;

    public WorldController()
    {
        CameraController = new(_camera);
        Rect.Anchor = Anchor.Fill;
        // Behind all other UI, so that it gets what nobody else wants.
        With = [new Canvas { Space = CanvasSpace.Screen, SortingOrder = -2 }, new TouchArea()];
    }

    public static WorldController? Instance => s_instance.Alive();

    public WorldCameraController CameraController { get; }

    public HomeScene? CurrentScene { get; private set; }

    public bool Locked => _locks > 0;

    /// <summary>Reads what the first view of the world needs, ahead of use.</summary>
    public static Task PreloadDefaultGameScene() => App.Assets.LoadAsync<Model>(HomeScene.LandModel);

    public async Task LoadScene()
    {
        var scene = new HomeScene();
        CameraController.SetScene(scene);
        CurrentScene = scene;
        Object.Scene!.Add(_camera);
        var cameras = Object.Scene.Add(new Cameras { TerrainCamera = _camera });
        Object.Scene.Add(scene);
        // Behind the loading screen, each frame of a half-built world only takes time from its building.
        cameras.SetWorldVisible(false);
        await scene.LoadScene();
        cameras.SetWorldVisible(true);
    }

    public LockInstance Lock()
    {
        _locks++;
        return new(this);
    }

    void ILockable.Unlock(LockInstance token) => _locks--;

    /// <summary>The cell of the ground, with fractions, under a point of the screen.</summary>
    public Vector2 ScreenToFieldPos(Vector2 point) => CameraController.ScreenToFieldPos(point);

    public Vector2 WorldToScreenPos(Vector3 position) => _camera.WorldToScreen(position).AsVector2();

    public Ray ScreenToRay(Vector2 point) => _camera.ScreenToRay(point);

    /// <summary>Moves the camera if the entity lies behind a panel at the bottom of the screen.</summary>
    /// <param name="entity">What was just tapped.</param>
    /// <param name="lowest">The share of the screen's height below which it would be covered.</param>
    public void KeepInSight(EntityBehaviour entity, float lowest)
    {
        var point = WorldToScreenPos(entity.Object.WorldPosition);
        float edge = App.Window.Size.Y * lowest;
        if (point.Y < edge)
            CameraController.MoveCameraTo(CameraController.Focus + entity.Position - ScreenToFieldPos(point with { Y = edge })).Forget();
    }

    public void Update()
    {
        BackButtonBehaviour.CheckInput();
        if (_gesture is { } gesture && !gesture.UpdateGestureControl(App.Input.Mouse, GestureSeconds) && _gesture == gesture)
            StopGesture(touchUp: false);
    }

    public void LateUpdate() => CameraController.Update();

    protected override void OnCreate() => s_instance = this;

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (Locked || e.Button != MouseButton.Left || CurrentScene is not { } scene)
            return;
        CameraController.StopControl();
        SetGestureControl(scene.Tap(e.Position), e.Position);
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        if (e.Button == MouseButton.Left)
            StopGesture(touchUp: true);
    }

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e)
    {
        if (!Locked && e.Button == MouseButton.Left && _gesture is null or { StopOnDrag: true })
            SetGestureControl(CameraController, e.PressPosition);
    }

    void IPointerScroll.OnPointerScroll(PointerEvent e)
    {
        if (!Locked)
            CameraController.Zoom(e.Scroll.Y, e.Position);
    }

    void SetGestureControl(IGestureControl? control, Vector2 point)
    {
        StopGesture(touchUp: false);
        _gesture = control;
        _gestureStart = App.Clock.Now;
        control?.StartGestureControl(point);
    }

    void StopGesture(bool touchUp)
    {
        var gesture = _gesture;
        _gesture = null;
        gesture?.StopGestureControl(App.Input.Mouse, GestureSeconds, touchUp);
    }

    float GestureSeconds => (float)(App.Clock.Now - _gestureStart);
}
