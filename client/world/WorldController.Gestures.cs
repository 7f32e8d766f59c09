using Corvane.Gui;

namespace Corvane.World;

// The current gesture: an object such as an entity, a tool or the camera handles a press until it ends. For a click on a field, this happens:
// 1. OnPointerDown, in the part Presses, finds the field and calls BeginGesture.
// 2. Update calls UpdateGesture in each frame. OnPointerUp calls it for the last time, and then EndGesture.
// Pointer events only report presses that began on the world. So Update also ends gestures that a screen has started.
public sealed partial class WorldController : IPointerUp, IPointerDrag, IUpdate
{
    IGestureControl? _currentGestureControl;

    /// <summary>When the current gesture began, on the clock of <see cref="Pointers.Now"/>.</summary>
    double _tapStart;

    /// <summary>The position of the first finger on the screen, or of the mouse while its left button is down. Null if nothing is pressed.</summary>
    public static Vector2? Touch => MainPointer?.Position;

    public static int TouchCount => App.Input.Touches.Length;

    /// <summary>The position of the pointer during the current press, or at the end of the last one, in screen pixels.</summary>
    public Vector2 LastTapPoint { get; private set; }

    /// <summary>The pointer that guides gestures: the first finger, or the mouse if no finger touches the screen. Null if nothing is pressed.</summary>
    static Touch? MainPointer => App.Input.Touches is [var finger, ..] ? finger : PressedMouse;

    /// <summary>The mouse as a finger with the id 0, or null if its left button isn't down.</summary>
    static Touch? PressedMouse => App.Input.IsDown(MouseButton.Left) ? new(0, App.Input.Mouse) : null;

    float GestureSeconds => (float)(App.Pointers.Now - _tapStart);

    public void Update()
    {
        // An early drag began while a screen was opening or closing.
        FollowEarlyDrag();
        FollowPointer();
    }

    /// <summary>Passes the current press to another object. Does nothing if nothing is pressed.</summary>
    public void SetGestureControl(IGestureControl control)
    {
        if (Touch is { } point)
            BeginGesture(control, point);
    }

    /// <summary>Cancels the current press, without a call of <see cref="IGestureControl.StopGestureControl"/>. Its release is ignored, too.</summary>
    public void StopCurrentGesture() => _currentGestureControl = null;

    void IPointerDrag.OnPointerDrag(PointerEvent e)
    {
        if (e.Button == MouseButton.Left && e.Pointer == MainPointer?.Id)
            _currentGestureControl?.PassOver(e.Position);
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        if (e.Button != MouseButton.Left)
            return;
        // A gesture ends where the last pointer was released.
        if (Touch == null)
            UpdateGesture(e.Position);
        // Doesn't wait for Update, because a slow frame can contain further movements and even the next press.
        FollowPointer();
    }

    void FollowPointer()
    {
        if (Touch is { } point)
            UpdateGesture(point);
        else
            EndGesture(touchUp: true);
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

    /// <param name="touchUp">Whether the player has released the pointer. Otherwise, something else ends the gesture, such as another one.</param>
    void EndGesture(bool touchUp) =>
        // While the game takes the player to another screen, a release no longer counts as a click.
        Utils.Take(ref _currentGestureControl)?.StopGestureControl(LastTapPoint, GestureSeconds, touchUp && !ScreenController.Instance.IsNavigating);
}
