namespace Corvane.World;

// Lets the player drag the view with one finger, and zoom with two. With a mouse, the right button acts like a second finger.
public sealed partial class WorldCameraController : IGestureControl
{
    /// <summary>How far the pointer has dragged the ground in each of the last frames, in cells, and how long these frames took.</summary>
    readonly Queue<(Vector2 Distance, float Seconds)> _velocityQueue = [];

    /// <summary>The duration of the drag until the last frame.</summary>
    float _dragSeconds;

    /// <summary>The point of the ground that a drag keeps under the pointer, in cells.</summary>
    Vector2 _grabbed;

    /// <summary>The distance between two fingers in the last frame, in pixels. Null while only one finger drags.</summary>
    float? _prevDistBetweenTouches;

    /// <summary>The point where the right mouse button was pressed during a drag, or null. The second finger stays there.</summary>
    Vector2? _fakeSecondTouch;

    bool IGestureControl.stopOnDrag => false;

    void IGestureControl.StartGestureControl(Vector2 point)
    {
        if (!IsBusy)
            StopControl();
        _velocityQueue.Clear();
        _dragSeconds = 0;
        _grabbed = ScreenToFieldPos(point);
        _prevDistBetweenTouches = null;
    }

    bool IGestureControl.UpdateGestureControl(Vector2 point, float seconds)
    {
        if (IsBusy)
            return false;
        ProcessTouches(point, GetSecondTouch(), seconds);
        return true;
    }

    /// <summary>Lets the view glide on at its current speed. If the player hasn't lifted the finger, the view only springs back to its limits.</summary>
    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (IsBusy || _velocityQueue.Count == 0)
            return;
        var (distance, time) = _velocityQueue.Aggregate((sum, next) => (sum.Distance + next.Distance, sum.Seconds + next.Seconds));
        var velocity = touchUp && time > 0 ? distance / time : default;
        RunControl(new(ControlCoroutineType.Decelerate, Glide(velocity, decelerates: true)));
    }

    Vector2? GetSecondTouch()
    {
        if (App.Input.Touches is [_, var second, ..])
            return second.Position;
        _fakeSecondTouch = App.Input.IsDown(MouseButton.Right) ? _fakeSecondTouch ?? App.Input.Mouse : null;
        return _fakeSecondTouch;
    }

    /// <summary>Moves the view with one finger, or with the midpoint of two, which also zoom.</summary>
    /// <param name="seconds">The duration of the drag so far.</param>
    void ProcessTouches(Vector2 first, Vector2? second, float seconds)
    {
        // The minimum distance between two fingers, as a fraction of the window's width. With smaller distances, any movement would zoom.
        const float closestTouches = .05f;
        var center = (first + (second ?? first)) / 2;
        float? distance = second is { } other ? MathF.Max(Vector2.Distance(first, other), App.Window.Size.X * closestTouches) : null;
        if (distance is { } now && _prevDistBetweenTouches is { } before)
            // The logarithm has the same amount in both directions, so moving the fingers apart and back nearly restores the size.
            _camera.Size = _limits.DragSize(Size, Size * MathF.Log(before / now));
        else if (distance != _prevDistBetweenTouches)
            // When a finger is added or lifted, the midpoint jumps, but the ground must not.
            _grabbed = ScreenToFieldPos(center);
        _prevDistBetweenTouches = distance;
        DragGround(center, seconds);
    }

    /// <summary>Moves the view so that the grabbed point of the ground is under the pointer again.</summary>
    void DragGround(Vector2 pointer, float seconds)
    {
        // The number of frames at the end of a drag from which the speed of the glide is computed.
        const int velocityFrames = 5;
        var offset = _grabbed - ScreenToFieldPos(pointer);
        if (_velocityQueue.Count == velocityFrames)
            _velocityQueue.Dequeue();
        _velocityQueue.Enqueue((offset, seconds - _dragSeconds));
        _dragSeconds = seconds;
        if (offset == default)
            return;
        UpdateCamera(_limits.DragFocus(Focus, offset, Size));
        // Beyond its limits, the view moves less than the pointer. So another point of the ground is under the pointer now.
        _grabbed = ScreenToFieldPos(pointer);
    }
}
