namespace Corvane.World;

// Lets the player move and zoom the camera with fingers, mouse and wheel.
public sealed partial class WorldCameraController : IGestureControl
{
    /// <summary>How far two fingers can zoom beyond the limits of the scene, in world units. When they are lifted, the view springs back.</summary>
    const float SizeElasticArea = .5f;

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

    /// <summary>How far the pointer has dragged the ground in each of the last frames, in cells, and how long these frames took.</summary>
    readonly Queue<(Vector2 Distance, float Seconds)> _velocityQueue = new(VelocityFrames);

    /// <summary>The duration of the drag until the last frame.</summary>
    float _dragSeconds;

    /// <summary>The point of the ground that a drag keeps under the pointer, in cells.</summary>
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
        // Without a speed, the view only springs back to its limits.
        var velocity = touchUp && time > 0 ? distance / time : default;
        RunControl(new(ControlCoroutineType.Decelerate, Glide(velocity, decelerates: true)));
    }

    /// <summary>Returns the position of the second finger, or of the right mouse button, which acts like one. Null if there is neither.</summary>
    Vector2? GetSecondTouch()
    {
        if (App.Input.Touches is [_, var second, ..])
            return second.Position;
        _fakeSecondTouch = App.Input.IsDown(MouseButton.Right) ? _fakeSecondTouch ?? App.Input.Mouse : null;
        return _fakeSecondTouch;
    }

    /// <summary>Moves the view with one finger, or with the midpoint of two, which also zoom.</summary>
    void ProcessTouches(Vector2 first, Vector2? second, float seconds)
    {
        var center = (first + (second ?? first)) / 2;
        float? distance = second is { } other ? MathF.Max(Vector2.Distance(first, other), App.Window.Size.X * ClosestTouches) : null;
        if (distance.HasValue != _prevDistBetweenTouches.HasValue)
            // When a finger is added or lifted, the midpoint jumps, but the ground must not.
            _grabbed = ScreenToFieldPos(center);
        else if (distance is { } now)
        {
            // The logarithm has the same amount in both directions, so moving the fingers apart and back nearly restores the size.
            float growth = Size * MathF.Log(_prevDistBetweenTouches!.Value / now);
            _camera.Size = Drag(Size, growth, _cameraSettings.minSize, _cameraSettings.maxSize, SizeElasticArea);
        }
        _prevDistBetweenTouches = distance;

        var offset = _grabbed - ScreenToFieldPos(center);
        if (_velocityQueue.Count == VelocityFrames)
            _velocityQueue.Dequeue();
        _velocityQueue.Enqueue((offset, seconds - _dragSeconds));
        _dragSeconds = seconds;
        if (offset == default)
            return;
        var area = _limits.GetDragRect(Size);
        UpdateCamera(new(
            Drag(Focus.X, offset.X, area.X, area.Right, ViewLimits.ElasticArea),
            Drag(Focus.Y, offset.Y, area.Y, area.Top, ViewLimits.ElasticArea)));
        // Beyond its limits, the view moves less than the pointer. So another point of the ground is under the pointer now.
        _grabbed = ScreenToFieldPos(center);
    }

    /// <summary>Returns a value that the player drags. It moves more and more slowly beyond its limits, at most by the size of the elastic area.</summary>
    static float Drag(float value, float change, float low, float high, float elasticArea) =>
        MathUtils.SmoothClamp(value, low - elasticArea, high + elasticArea, change, elasticArea);

    /// <summary>Continues to move the view after a drag, and returns it to its limits. Yields the focus and size of each frame.</summary>
    /// <param name="decelerates">False keeps the speed until the view reaches its limits, for <see cref="MoveCameraToEdge"/>.</param>
    IEnumerator<(Vector2, float)> Glide(Vector2 velocity, bool decelerates, Action? onComplete = null)
    {
        const float SlowestSquared = .05f;
        float sizeVelocity = 0;
        while (true)
        {
            var area = _limits.GetDragRect(Size);
            float time = App.Clock.Delta, speed = velocity.Length();
            if (decelerates && speed > 0)
                velocity *= Math.Clamp(1 - time * (DecelerationExpo + DecelerationLinear / speed), 0, 1);
            var (focus, size) = (Focus, Size);
            // If several values are beyond their limits, they spring back one after the other.
            bool isFree = SpringBack(ref focus.X, ref velocity.X, area.X, area.Right, ViewLimits.ElasticArea)
                && SpringBack(ref focus.Y, ref velocity.Y, area.Y, area.Top, ViewLimits.ElasticArea)
                && SpringBack(ref size, ref sizeVelocity, _cameraSettings.minSize, _cameraSettings.maxSize, SizeElasticArea);
            yield return (focus, size);
            if (isFree && velocity.LengthSquared() <= SlowestSquared)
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
        UpdateCamera(ClampPosition(Focus + before - ScreenToFieldPos(around)));
    }
}
