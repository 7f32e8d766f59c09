namespace Corvane.World;

// Lets the player move and zoom the camera with fingers, mouse and wheel.
public sealed partial class WorldCameraController : IGestureControl
{
    /// <summary>How far a drag can pull the view beyond its limits, in cells, and two fingers can zoom beyond them, in world units. Both spring back.</summary>
    const float ElasticArea = 3, SizeElasticArea = .5f;

    /// <summary>The approximate durations of springing back and of zooming with the mouse wheel, in seconds.</summary>
    const float Elasticity = .15f, ZoomTime = .08f;

    /// <summary>The factor by which one notch of the wheel changes the size of the view.</summary>
    const float ScrollWheelKoef = .87f;

    /// <summary>The minimum distance between two fingers, as a fraction of the window's width. With smaller distances, any movement would zoom.</summary>
    const float ClosestTouches = .05f;

    /// <summary>How quickly a glide slows down: in proportion to its speed, and by a constant amount per second.</summary>
    const float DecelerationExpo = 4, DecelerationLinear = 1;

    /// <summary>The number of frames at the end of a drag from which the speed of the glide is computed.</summary>
    const int VelocityFrames = 5;

    readonly Queue<(Vector2 Distance, float Seconds)> _velocityQueue = new(VelocityFrames);
    float _dragSeconds;
    Vector2 _grabbed;

    /// <summary>The distance between two fingers in the last frame, in pixels. Null while only one finger drags.</summary>
    float? _prevDistBetweenTouches;

    /// <summary>The point where the right mouse button was pressed during a drag, or null. It acts like a second finger that is held there.</summary>
    Vector2? _fakeSecondTouch;

    /// <summary>The view size to which the mouse wheel zooms, and the screen position where the ground stays in place. Null if it isn't zooming.</summary>
    (float Size, Vector2 Around)? _zoom;

    float _zoomVelocity;

    bool IGestureControl.stopOnDrag => false;

    /// <summary>Zooms in by some notches of the mouse wheel, or out if they are negative. The ground under the pointer stays in place.</summary>
    public void Zoom(float notches, Vector2 around)
    {
        if (IsBusy)
            return;
        StopYielding();
        _zoom = (ClampSize((_zoom?.Size ?? Size) * MathF.Pow(ScrollWheelKoef, notches)), around);
    }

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

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp)
    {
        if (IsBusy || _velocityQueue.Count == 0)
            return;
        var (distance, time) = _velocityQueue.Aggregate((sum, next) => (sum.Distance + next.Distance, sum.Seconds + next.Seconds));
        _velocityQueue.Clear();
        RunControl(new(ControlCoroutineType.Decelerate, Glide(touchUp && time > 0 ? distance / time : default, decelerates: true)));
    }

    /// <summary>Returns the position of the second finger, or of the right mouse button, which acts like one. Null if there is neither.</summary>
    Vector2? GetSecondTouch()
    {
        if (App.Input.Touches is [_, var second, ..])
            return second.Position;
        _fakeSecondTouch = App.Input.IsDown(MouseButton.Right) ? _fakeSecondTouch ?? App.Input.Mouse : null;
        return _fakeSecondTouch;
    }

    /// <summary>Moves the view with one finger, or with the midpoint of two, which also zoom. Beyond its limits, the view moves less than that.</summary>
    void ProcessTouches(Vector2 first, Vector2? second, float seconds)
    {
        var center = (first + (second ?? first)) / 2;
        float? distance = second is { } other ? MathF.Max(Vector2.Distance(first, other), App.Window.Size.X * ClosestTouches) : null;
        if (distance.HasValue != _prevDistBetweenTouches.HasValue)
            // When a finger is added or lifted, the midpoint jumps, but the ground must not.
            _grabbed = ScreenToFieldPos(center);
        else if (distance is { } now)
            _camera.Size = MathUtils.SmoothClamp(Size, _cameraSettings.minSize - SizeElasticArea, _cameraSettings.maxSize + SizeElasticArea,
                Size * MathF.Log(_prevDistBetweenTouches!.Value / now), SizeElasticArea);
        _prevDistBetweenTouches = distance;

        var offset = _grabbed - ScreenToFieldPos(center);
        if (_velocityQueue.Count == VelocityFrames)
            _velocityQueue.Dequeue();
        _velocityQueue.Enqueue((offset, seconds - _dragSeconds));
        _dragSeconds = seconds;
        if (offset == default)
            return;
        var outer = GetDragRect(Size).Grow(ElasticArea);
        SetFocus(new(
            MathUtils.SmoothClamp(Focus.X, outer.X, outer.Right, offset.X, ElasticArea),
            MathUtils.SmoothClamp(Focus.Y, outer.Y, outer.Top, offset.Y, ElasticArea)));
        // Beyond its limits, the view moves less than the finger, so another point of the ground is under the finger now.
        _grabbed = ScreenToFieldPos(center);
    }

    /// <summary>Continues to move the view after a drag, and returns it to its limits. Yields the focus and size of each frame.</summary>
    IEnumerator<(Vector2, float)> Glide(Vector2 velocity, bool decelerates, Action? onComplete = null)
    {
        const float Slowest = .05f;
        float sizeVelocity = 0;
        while (true)
        {
            var area = GetDragRect(Size);
            float time = App.Clock.Delta, speed = velocity.Length();
            if (decelerates && speed > 0)
                velocity *= Math.Clamp(1 - time * (DecelerationExpo + DecelerationLinear / speed), 0, 1);
            var (focus, size) = (Focus, Size);
            // If several values are beyond their limits, they spring back one after the other.
            bool isFree = SpringBack(ref focus.X, ref velocity.X, area.X, area.Right, ElasticArea)
                && SpringBack(ref focus.Y, ref velocity.Y, area.Y, area.Top, ElasticArea)
                && SpringBack(ref size, ref sizeVelocity, _cameraSettings.minSize, _cameraSettings.maxSize, SizeElasticArea);
            yield return (focus, size);
            if (isFree && velocity.LengthSquared() <= Slowest)
                break;
        }
        onComplete?.Invoke();
    }

    /// <returns>Whether the value is within its limits. A difference below 0.01 is ignored, because the spring would take long to remove it.</returns>
    static bool SpringBack(ref float value, ref float velocity, float low, float high, float elasticArea)
    {
        const float Unseen = .01f;
        return MathUtils.ElasticClamp(ref value, ref velocity, low - elasticArea, high + elasticArea, elasticArea, Elasticity, App.Clock.Delta)
            || value > low - Unseen && value < high + Unseen;
    }

    void StepZoom(float size, Vector2 around)
    {
        var before = ScreenToFieldPos(around);
        _camera.Size = MathUtils.SmoothDamp(Size, size, ref _zoomVelocity, ZoomTime, App.Clock.Delta);
        if (MathF.Abs(size - Size) < .005f)
        {
            _camera.Size = size;
            _zoom = null;
            _zoomVelocity = 0;
        }
        SetFocus(ClampPosition(Focus + before - ScreenToFieldPos(around)));
    }
}
