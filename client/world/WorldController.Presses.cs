using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Story;

namespace Corvane.World;

// Chooses what handles a press of the player: the object under the pointer, or the camera if the press becomes a drag or a second finger joins.
// The part Gestures follows the pointer from then on, and ends the gesture.
public sealed partial class WorldController : IPointerDown, IPointerDragBegin, IPointerScroll
{
    readonly SecondClickFilter _secondClicks = new();
    readonly WaterRipple _ripple = new();

    /// <summary>Finds drags that began while a screen was opening or closing. The world often gets no pointer events for them.</summary>
    readonly PendingDrag _earlyDrag = new();

    /// <summary>Whether a drag may move the camera. False if the current gesture uses the drag itself, or if a tutorial forbids it.</summary>
    bool CanDragCamera => _currentGestureControl is not { stopOnDrag: false } && TutorialSystem.currentStep is not { dragLocked: true };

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
        float strayClickSeconds = scene.WorldTool is { Subject: not null } ? ClickTimes.Second : ClickTimes.Next;
        if (Locked)
            App.Pointers.Ignore(Object, "the world is locked");
        else if (App.Pointers.CatchStrayClick(Object, e.Position, strayClickSeconds))
            App.Pointers.Ignore(Object, "the quick clicks before it were on something else");
        else if (TouchCount <= 1)
            Press(scene, e.Position);
        else if (CanDragCamera)
            // Two fingers zoom.
            SetGestureControl(CameraController);
    }

    void IPointerDragBegin.OnPointerDragBegin(PointerEvent e)
    {
        if (!Locked && CurrentScene != null && e.Button == MouseButton.Left && CanDragCamera)
            BeginGesture(CameraController, e.PressPosition, e.PressTime);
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

    /// <summary>Lets the camera follow an early drag as soon as the world is in front and nothing else uses the press. Must be called in each frame.</summary>
    void FollowEarlyDrag()
    {
        bool isTooEarly = Touch != null && ScreenController.Instance.InTransition;
        if (_earlyDrag.Find(Touch, isTooEarly) is not { } start)
            return;
        bool isWorldInFront = ScreenController.Instance.IsScreen<MainScreen>() && !ScreenController.Instance.IsBusy;
        bool isWorldFree = CurrentScene is { WorldToolActive: false } && !Locked;
        bool isPressFree = _currentGestureControl == null && App.Pointers.Gate == null;
        if (!isWorldInFront || !isWorldFree || !isPressFree || !CanDragCamera)
            return;
        _earlyDrag.Use();
        BeginGesture(CameraController, start);
    }
}
