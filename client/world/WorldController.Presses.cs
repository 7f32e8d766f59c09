using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.World;

// Receives the player's presses, and begins and ends gestures for them. A gesture belongs to the object under the pointer, but for drags to the camera.
// Pointer events only report presses that began on the world. So Update also follows the pointer, and ends gestures that a screen has started.
public sealed partial class WorldController : IPointerDown, IPointerUp, IPointerDragBegin, IPointerDrag, IPointerScroll, IUpdate
{
    readonly SecondClickFilter _secondClicks = new();
    readonly WaterRipple _ripple = new();

    /// <summary>Finds drags that began while a screen was opening or closing. The world often gets no pointer events for them.</summary>
    readonly PendingDrag _earlyDrag = new();

    /// <summary>The position of the first finger on the screen, or of the mouse while its left button is down. Null if nothing is pressed.</summary>
    public static Vector2? Touch => App.Input.Touches is [var finger, ..] ? finger.Position : App.Input.IsDown(MouseButton.Left) ? App.Input.Mouse : null;

    public static int TouchCount => App.Input.Touches.Length;

    /// <summary>Whether a drag may move the camera. False if the current gesture uses the drag itself, or if a tutorial forbids it.</summary>
    bool CanDragCamera => _currentGestureControl is null or { stopOnDrag: true } && TutorialSystem.currentStep is not { dragLocked: true };

    public void Update()
    {
        bool isInTransition = Touch != null && ScreenController.Instance.InTransition;
        if (_earlyDrag.Find(Touch, isInTransition) is { } start && CanFollowEarlyDrag())
        {
            _earlyDrag.Use();
            BeginGesture(CameraController, start);
        }
        if (Touch is { } point)
            UpdateGesture(point);
        else
            EndGesture(touchUp: true);
    }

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
        if (FindReasonToIgnore(scene, e.Position) is { } reason)
            App.Pointers.Ignore(Object, reason);
        else if (TouchCount <= 1)
            Press(scene, e.Position);
        else if (CanDragCamera)
            // Two fingers zoom.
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

    /// <summary>Returns why a press must have no effect, or null if it may have one. Must be called only once for each press.</summary>
    string? FindReasonToIgnore(GameScene scene, Vector2 point)
    {
        if (Locked)
            return "the world is locked";
        // While a panel is open, a click on the world closes it. So accidental clicks are ignored for longer.
        float accidental = scene.WorldTool is { Subject: not null } ? ClickTimes.Second : ClickTimes.Next;
        return App.Pointers.CatchStrayClick(Object, point, accidental) ? "the quick clicks before it were on something else" : null;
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

    /// <summary>Returns whether the camera can follow an early drag now: the world is in front, and nothing else uses the press.</summary>
    bool CanFollowEarlyDrag()
    {
        bool isInFront = !ScreenController.Instance.IsBusy && ScreenController.Instance.IsScreen<MainScreen>() && !Locked;
        bool isUsed = _currentGestureControl != null || App.Pointers.Gate != null || CurrentScene is not { WorldToolActive: false };
        return isInFront && !isUsed && CanDragCamera;
    }
}
