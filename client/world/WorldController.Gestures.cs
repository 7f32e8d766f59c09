using Corvane.Gui;

namespace Corvane.World;

// The current gesture: an object such as an entity, a tool or the camera handles a press until it ends. The part Presses chooses the object.
public sealed partial class WorldController
{
    /// <summary>The object that handles the current press, or null.</summary>
    IGestureControl? _currentGestureControl;

    /// <summary>When the current gesture began, on the clock of <see cref="Pointers.Now"/>.</summary>
    double _tapStart;

    /// <summary>The position of the pointer during the current press, or at the end of the last one, in screen pixels.</summary>
    public Vector2 LastTapPoint { get; private set; }

    float GestureSeconds => (float)(App.Pointers.Now - _tapStart);

    /// <summary>Passes the current press to another object. Does nothing if nothing is pressed.</summary>
    public void SetGestureControl(IGestureControl control)
    {
        if (Touch is { } point)
            BeginGesture(control, point);
    }

    /// <summary>Cancels the current press, without a call of <see cref="IGestureControl.StopGestureControl"/>. Its release is ignored, too.</summary>
    public void StopCurrentGesture() => _currentGestureControl = null;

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
