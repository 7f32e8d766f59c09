using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.World;

// Turns presses on the world into gestures: clicks on objects, drags of tools, and movements of the camera. Only one gesture runs at a time.
public sealed partial class WorldController : IPointerDown, IPointerUp, IPointerDragBegin, IPointerDrag, IPointerScroll, IUpdate
{
    /// <summary>The minimum time between two ripples on the water, in seconds.</summary>
    const float RippleInterval = .2f;

    static readonly ShaderValueName TapPosition = "_TapPosition";

    readonly SecondClickFilter _secondClicks = new();

    /// <summary>The object that handles the current press, or null.</summary>
    IGestureControl? _currentGestureControl;

    /// <summary>When the current gesture began.</summary>
    double _tapStart;

    /// <summary>When the last ripple on the water began.</summary>
    double _lastTap;

    /// <summary>Whether something was pressed in the previous frame.</summary>
    bool _isPressed;

    /// <summary>The position at which a press began during a screen transition, or null. Such a press can only move the camera.</summary>
    Vector2? _earlyPress;

    /// <summary>The position of the first finger on the screen, or of the mouse while its left button is down. Null if nothing is pressed.</summary>
    public static Vector2? Touch => App.Input.Touches is [var finger, ..] ? finger.Position : App.Input.IsDown(MouseButton.Left) ? App.Input.Mouse : null;

    public static int TouchCount => App.Input.Touches.Length;

    /// <summary>The position of the pointer during the current press, or at the end of the last one, in screen pixels.</summary>
    public Vector2 LastTapPoint { get; private set; }

    /// <summary>Whether a drag may move the camera. False if the current gesture uses the drag itself, or if a tutorial forbids it.</summary>
    bool CanDragCamera => _currentGestureControl is null or { stopOnDrag: true } && TutorialSystem.currentStep is not { dragLocked: true };

    float GestureSeconds => (float)(App.Pointers.Now - _tapStart);

    /// <summary>Passes the current press to another object. Does nothing if nothing is pressed.</summary>
    public void SetGestureControl(IGestureControl control)
    {
        if (Touch is { } point)
            BeginGesture(control, point, App.Pointers.Now);
    }

    /// <summary>Cancels the current press, without a call of <see cref="IGestureControl.StopGestureControl"/>. Its release is ignored, too.</summary>
    public void StopCurrentGesture() => _currentGestureControl = null;

    /// <summary>Guides the current gesture. A press that began on a screen also ends here, because then OnPointerUp isn't called.</summary>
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
            EndGesture(touchUp: true);
        }
        _isPressed = Touch != null;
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
        float accidental = scene.WorldTool is { Subject: not null } ? ClickTimes.Second : ClickTimes.Next;
        if (App.Pointers.IsMeantForAnother(Object, e.Position, accidental))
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
        bool isSecondClick = _secondClicks.Contains(e.Position, scene.WorldTool);
        if (isSecondClick)
            App.Pointers.Ignore(Object, "the click before it opened a panel, so that it can only begin a drag");
        BeginGesture(isSecondClick ? null : scene.Tap(e.Position), e.Position, App.Pointers.Now);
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
        // PressTime is the duration of the press so far.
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

    /// <summary>Starts to move the camera if the player has begun a drag during a screen transition, and the transition has ended.</summary>
    void TakeEarlyDrag(Vector2 point)
    {
        if (_earlyPress is not { } from || _currentGestureControl != null || Vector2.Distance(from, point) <= App.Pointers.DragThreshold)
            return;
        if (Locked || !CanDragCamera || App.Pointers.Gate != null)
            return;
        var screens = ScreenController.Instance;
        if (screens.IsBusy || !screens.IsScreen<MainScreen>() || CurrentScene is not { WorldToolActive: false })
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
        _currentGestureControl = control;
        _tapStart = since;
        LastTapPoint = point;
        control?.StartGestureControl(point);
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

    void EndGesture(bool touchUp)
    {
        var gesture = _currentGestureControl;
        _currentGestureControl = null;
        // While the game takes the player to another screen, a release no longer counts as a click.
        gesture?.StopGestureControl(LastTapPoint, GestureSeconds, touchUp && !ScreenController.Instance.IsNavigating);
    }
}
