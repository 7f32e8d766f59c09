using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.World;

// Turns presses on the world into gestures: clicks on objects, drags of tools, and movements of the camera. Only one gesture runs at a time.
// Pointer events begin and end gestures, and Update guides them. If a press began on a screen, the world isn't told of its release, so Update ends the gesture.
public sealed partial class WorldController : IPointerDown, IPointerUp, IPointerDragBegin, IPointerDrag, IPointerScroll, IUpdate
{
    readonly SecondClickFilter _secondClicks = new();
    readonly WaterRipple _ripple = new();

    /// <summary>The object that handles the current press, or null.</summary>
    IGestureControl? _currentGestureControl;

    /// <summary>When the current gesture began, on the clock of <see cref="Pointers.Now"/>.</summary>
    double _tapStart;

    /// <summary>The current press, on the world or on a screen, or null. It is early if a screen was just opening or closing when it began.</summary>
    (Vector2 Start, bool IsEarly)? _press;

    /// <summary>The position of the first finger on the screen, or of the mouse while its left button is down. Null if nothing is pressed.</summary>
    public static Vector2? Touch => App.Input.Touches is [var finger, ..] ? finger.Position : App.Input.IsDown(MouseButton.Left) ? App.Input.Mouse : null;

    public static int TouchCount => App.Input.Touches.Length;

    /// <summary>The position of the pointer during the current press, or at the end of the last one, in screen pixels.</summary>
    public Vector2 LastTapPoint { get; private set; }

    /// <summary>Whether a drag may move the camera. False if the current gesture uses the drag itself, or if a tutorial forbids it.</summary>
    bool CanDragCamera => _currentGestureControl is null or { stopOnDrag: true } && TutorialSystem.currentStep is not { dragLocked: true };

    /// <summary>Whether an early press can become a drag of the camera: only if the player now sees the world, and nothing else uses the press.</summary>
    bool CanTakeEarlyPress => _currentGestureControl == null && !Locked && CanDragCamera && App.Pointers.Gate == null
        && !ScreenController.Instance.IsBusy && ScreenController.Instance.IsScreen<MainScreen>() && CurrentScene is { WorldToolActive: false };

    float GestureSeconds => (float)(App.Pointers.Now - _tapStart);

    /// <summary>Passes the current press to another object. Does nothing if nothing is pressed.</summary>
    public void SetGestureControl(IGestureControl control)
    {
        if (Touch is { } point)
            BeginGesture(control, point);
    }

    /// <summary>Cancels the current press, without a call of <see cref="IGestureControl.StopGestureControl"/>. Its release is ignored, too.</summary>
    public void StopCurrentGesture() => _currentGestureControl = null;

    public void Update()
    {
        if (Touch is not { } point)
        {
            _press = null;
            EndGesture(touchUp: true);
            return;
        }
        var (start, isEarly) = _press ??= (point, ScreenController.Instance.InTransition);
        // If the player has begun a drag while a screen was opening or closing, the camera follows it as soon as the world is visible.
        if (isEarly && Vector2.Distance(start, point) > App.Pointers.DragThreshold && CanTakeEarlyPress)
        {
            _press = (start, IsEarly: false);
            BeginGesture(CameraController, start);
        }
        UpdateGesture(point);
    }

    /// <summary>Called once, when the controller is created.</summary>
    void PrepareGestures()
    {
        // The minimum distance of a drag, in inches. It applies to the whole game if it is more than the engine's default, which is in pixels.
        const float dragThresholdInches = .1f;
        App.Pointers.DragThreshold = MathF.Max(App.Pointers.DragThreshold, MathF.Floor(dragThresholdInches * App.Window.DotsPerInch));
        // If a click on a button opens a panel, the second click of a double click can hit the world instead. The world then ignores it.
        Own(App.Pointers.Clicked.Follow(_ => _secondClicks.BeginSeries(App.Pointers.LastPress, CurrentScene?.WorldTool)));
    }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (e.Button != MouseButton.Left || CurrentScene is not { } scene)
            return;
        // While a panel is open, a click on the world closes it. So accidental clicks are ignored for longer.
        float accidental = scene.WorldTool is { Subject: not null } ? ClickTimes.Second : ClickTimes.Next;
        if (Locked)
            App.Pointers.Ignore(Object, "the world is locked");
        else if (App.Pointers.CatchStrayClick(Object, e.Position, accidental))
            App.Pointers.Ignore(Object, "the quick clicks before it were on something else");
        else if (TouchCount <= 1)
            Press(scene, e.Position);
        // With a second finger, the camera takes over the press, because two fingers zoom.
        else if (CanDragCamera)
            SetGestureControl(CameraController);
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        if (e.Button != MouseButton.Left)
            return;
        // Doesn't wait for Update, because a slow frame can contain further movements and even the next press.
        UpdateGesture(Touch ?? e.Position);
        if (Touch == null)
            EndGesture(touchUp: true);
    }

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e)
    {
        if (!Locked && CurrentScene != null && e.Button == MouseButton.Left && CanDragCamera)
            BeginGesture(CameraController, e.PressPosition, e.PressTime);
    }

    void IPointerDrag.OnPointerDrag(PointerEvent e)
    {
        // Only the first finger guides the gesture. The others are at other positions.
        if (e.Button == MouseButton.Left && e.Position == Touch)
            _currentGestureControl?.PassOver(e.Position);
    }

    void IPointerScroll.OnPointerScroll(PointerEvent e)
    {
        if (!Locked)
            CameraController.Zoom(e.Scroll.Y, e.Position);
    }

    /// <summary>Begins a gesture on the object at a point of the screen. After the second click of a double click, only the camera can use the press.</summary>
    void Press(GameScene scene, Vector2 point)
    {
        _ripple.Start(ScreenToWorldPos(point));
        // A press stops the camera if it is still gliding after a drag.
        CameraController.StopControl(WorldCameraController.ControlCoroutineType.Decelerate);
        bool isSecondClick = _secondClicks.AddPress(point, scene.WorldTool);
        if (isSecondClick)
            App.Pointers.Ignore(Object, "the click before it opened a panel, so that it can only begin a drag");
        BeginGesture(isSecondClick ? null : scene.Tap(point), point);
    }

    /// <summary>Replaces the current gesture by one that began some seconds ago. Without an object that handles it, it can still become a drag.</summary>
    void BeginGesture(IGestureControl? control, Vector2 start, float secondsAgo = 0)
    {
        EndGesture(touchUp: false);
        _currentGestureControl = control;
        _tapStart = App.Pointers.Now - secondsAgo;
        LastTapPoint = start;
        control?.StartGestureControl(start);
    }

    void UpdateGesture(Vector2 point)
    {
        LastTapPoint = point;
        if (_currentGestureControl is not { } gesture)
            return;
        bool continues = gesture.UpdateGestureControl(point, GestureSeconds);
        // The gesture may have been replaced during its update.
        if (!continues && _currentGestureControl == gesture)
            EndGesture(touchUp: false);
    }

    void EndGesture(bool touchUp) =>
        // While the game takes the player to another screen, a release no longer counts as a click.
        Utils.Take(ref _currentGestureControl)?.StopGestureControl(LastTapPoint, GestureSeconds, touchUp && !ScreenController.Instance.IsNavigating);
}
