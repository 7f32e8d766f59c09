using Corvane.Story;

namespace Corvane.World;

// Begins a gesture when the player presses the world. The part Gestures follows the pointer from then on, and ends the gesture.
public sealed partial class WorldController : IPointerDown, IPointerDragBegin, IPointerScroll
{
    readonly SecondClickFilter _secondClicks = new();
    readonly WaterRipple _ripple = new();

    /// <summary>Whether a drag may move the camera. False if the current gesture uses the drag itself, or if a tutorial forbids it.</summary>
    bool CanDragCamera => _currentGestureControl is null or { stopOnDrag: true } && TutorialSystem.currentStep is null or { dragLocked: false };

    void PrepareGestures()
    {
        // The distance after which a press becomes a drag, in the whole game. The engine's default is in pixels, which are tiny on some screens.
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
        bool isPanelOpen = scene.WorldTool is { Subject: not null };
        float strayClickSeconds = isPanelOpen ? ClickTimes.Second : ClickTimes.Next;
        if (Locked)
            App.Pointers.Ignore(Object, "the world is locked");
        else if (App.Pointers.CatchStrayClick(Object, e.Position, strayClickSeconds))
            App.Pointers.Ignore(Object, "the quick clicks before it were on something else");
        else if (TouchCount <= 1)
            BeginPress(scene, e.Position);
        else if (CanDragCamera)
            // The camera handles two fingers together, for example to zoom.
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

    /// <summary>Lets the object at a point of the screen handle the press.</summary>
    void BeginPress(GameScene scene, Vector2 point)
    {
        _ripple.Start(ScreenToWorldPos(point));
        // A press stops the camera if it is still gliding after a drag.
        CameraController.StopControl(WorldCameraController.ControlCoroutineType.Decelerate);
        bool isSecondClick = _secondClicks.AddPress(point, scene.WorldTool);
        if (isSecondClick)
            App.Pointers.Ignore(Object, "the click before it opened a panel, so that it can only begin a drag");
        BeginGesture(isSecondClick ? null : scene.Tap(point), point);
    }
}
