namespace Corvane.World;

/// <summary>Handles one press on the world, from its start to its end. All points are in screen pixels.</summary>
public interface IGestureControl
{
    /// <summary>Whether a drag ends this gesture and moves the camera instead.</summary>
    bool stopOnDrag => true;

    void StartGestureControl(Vector2 point) { }

    /// <summary>Called for every point that the pointer passes, which can be many in a slow frame. Only needed by gestures that follow its path.</summary>
    void PassOver(Vector2 point) { }

    /// <summary>Called in every frame of the press, and once more when it ends. Returning false ends the gesture.</summary>
    bool UpdateGestureControl(Vector2 point, float seconds) => true;

    /// <summary>Called at the end, unless a tool starts or stops. <paramref name="touchUp"/> is true only after a release, which can also end a drag.</summary>
    void StopGestureControl(Vector2 point, float seconds, bool touchUp);
}
