namespace Corvane.World;

// What the player does with fingers, mouse and wheel.
public sealed partial class WorldCameraController : IGestureControl
{
    /// <summary>How far fingers may pull the view over its edge, in cells, and its size over its limits. It springs back.</summary>
    const float ElasticArea = 3, SizeElasticArea = .5f;

    /// <summary>Seconds in which it springs back, and in which a turn of the wheel takes effect.</summary>
    const float Elasticity = .15f, ZoomTime = .08f;

    /// <summary>What a notch of the wheel leaves of the size.</summary>
    const float ScrollWheelKoef = .87f;

    /// <summary>Fingers that lie closer, in shares of the window's width, count as that far apart. They would zoom at a touch.</summary>
    const float ClosestTouches = .05f;

    /// <summary>How fast a glide ends: by its own speed, and by a fixed amount.</summary>
    const float DecelerationExpo = 4, DecelerationLinear = 1;

    /// <summary>Frames of a drag from which the glide takes its speed.</summary>
    const int VelocityFrames = 5;

    readonly Queue<(Vector2 Way, float Seconds)> _velocityQueue = new(VelocityFrames);
    float _dragSeconds;
    Vector2 _grabbed;

    /// <summary>Null while only one finger drags.</summary>
    float? _prevDistBetweenTouches;

    /// <summary>Where the right button went down during a drag. It is held there like a second finger.</summary>
    Vector2? _fakeSecondTouch;

    /// <summary>The size that the wheel asked for, and the point of the screen that stays where it is meanwhile.</summary>
    (float Size, Vector2 Around)? _zoom;

    float _zoomVelocity;

    bool IGestureControl.stopOnDrag => false;

    /// <param name="notches">Of the wheel, away from the player.</param>
    /// <param name="around">The point of the screen whose ground stays there.</param>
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
        var (way, time) = _velocityQueue.Aggregate((sum, next) => (sum.Way + next.Way, sum.Seconds + next.Seconds));
        _velocityQueue.Clear();
        RunControl(ControlCoroutineType.Decelerate, Glide(touchUp && time > 0 ? way / time : default, decelerates: true));
    }

    /// <summary>The second finger, or what stands for it.</summary>
    Vector2? GetSecondTouch()
    {
        if (App.Input.Touches is [_, var second, ..])
            return second.Position;
        _fakeSecondTouch = App.Input.IsDown(MouseButton.Right) ? _fakeSecondTouch ?? App.Input.Mouse : null;
        return _fakeSecondTouch;
    }

    /// <summary>The ground follows the finger, or the middle between two; near the edge it lags behind. Two fingers zoom, too.</summary>
    void ProcessTouches(Vector2 first, Vector2? second, float seconds)
    {
        var center = (first + (second ?? first)) / 2;
        float? distance = second is { } other ? MathF.Max(Vector2.Distance(first, other), App.Window.Size.X * ClosestTouches) : null;
        if (distance.HasValue != _prevDistBetweenTouches.HasValue)
            // A finger came or went: the middle jumps, the ground doesn't.
            _grabbed = ScreenToFieldPos(center);
        else if (distance is { } now)
            _camera.Size = MathUtils.SmoothClamp(Size, _cameraSettings.minSize - SizeElasticArea, _cameraSettings.maxSize + SizeElasticArea,
                Size * MathF.Log(_prevDistBetweenTouches!.Value / now), SizeElasticArea);
        _prevDistBetweenTouches = distance;

        var way = _grabbed - ScreenToFieldPos(center);
        if (_velocityQueue.Count == VelocityFrames)
            _velocityQueue.Dequeue();
        _velocityQueue.Enqueue((way, seconds - _dragSeconds));
        _dragSeconds = seconds;
        if (way == default)
            return;
        var outer = GetDragRect(Size).Grow(ElasticArea);
        SetFocus(new(
            MathUtils.SmoothClamp(_localFocus.X, outer.X, outer.Right, way.X, ElasticArea),
            MathUtils.SmoothClamp(_localFocus.Y, outer.Y, outer.Top, way.Y, ElasticArea)));
        // Where it lagged behind, another point of the ground is held now.
        _grabbed = ScreenToFieldPos(center);
    }

    /// <summary>Runs on and comes back from beyond the edges, until it rests.</summary>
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
            var (focus, size) = (_localFocus, Size);
            // What has been pulled too far comes back one after the other.
            bool isFree = SpringBack(ref focus.X, ref velocity.X, area.X, area.Right, ElasticArea)
                && SpringBack(ref focus.Y, ref velocity.Y, area.Y, area.Top, ElasticArea)
                && SpringBack(ref size, ref sizeVelocity, _cameraSettings.minSize, _cameraSettings.maxSize, SizeElasticArea);
            yield return (focus, size);
            if (isFree && velocity.LengthSquared() <= Slowest)
                break;
        }
        onComplete?.Invoke();
    }

    /// <returns>It is back, but for a bit that nobody sees and for which springs need long.</returns>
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
        SetFocus(ClampPosition(_localFocus + before - ScreenToFieldPos(around)));
    }
}
