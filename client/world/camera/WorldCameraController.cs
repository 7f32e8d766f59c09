namespace Corvane.World;

/// <summary>Moves the camera over the land: by drags with inertia, by the wheel, and on behalf of the game.</summary>
/// <remarks>The focus is the point of the ground in the middle of the view, in cells. One control runs at a time.</remarks>
public sealed class WorldCameraController : IGestureControl
{
    /// <summary>How far fingers may pull the view over its edge, in cells, and its size over its limits. It springs back.</summary>
    const float ElasticArea = 3, SizeElasticArea = .5f;

    /// <summary>Seconds in which it springs back, and in which a turn of the wheel takes effect.</summary>
    const float Elasticity = .25f, SizeElasticity = .15f, ZoomTime = .08f;

    /// <summary>Fingers that lie closer, in shares of the window's width, count as that far apart. They would zoom at a touch.</summary>
    const float ClosestTouches = .05f;

    /// <summary>How fast a glide ends: by its own speed, and by a fixed amount.</summary>
    const float DecelerationExpo = 4, DecelerationLinear = 1;

    /// <summary>Frames of a drag from which the glide takes its speed.</summary>
    const int VelocityFrames = 5;

    /// <summary>Cells and sizes a second of a move on behalf of the game, and its longest time.</summary>
    const float FocusSpeed = 8, SizeSpeed = 4, MaxMoveTime = 1.2f;

    /// <summary>At this size the focus moves at <see cref="FocusSpeed"/>; faster when more is seen.</summary>
    const float ZoomMoveInfluence = 3;

    /// <summary>How far the camera is from the ground.</summary>
    const float Distance = 90;

    static readonly Vector3 ToCamera = Vector3.Normalize(new(1, .82f, -1));

    readonly Camera _camera;
    readonly Queue<(Vector2 Way, float Seconds)> _velocityQueue = new(VelocityFrames);
    float _dragSeconds;
    Vector2 _localFocus, _grabbed;

    /// <summary>Null while only one finger drags.</summary>
    float? _prevDistBetweenTouches;

    /// <summary>Where the right button went down during a drag. It is held there like a second finger.</summary>
    Vector2? _fakeSecondTouch;

    RectF _moveArea, _reach;
    WorldCameraSettings _cameraSettings = new(4, 12, 8);

    ControlCoroutineType? _coroutineType;
    IEnumerator<(Vector2 Focus, float Size)>? _controlCoroutine;
    CallbackAwaitable? _moveAwaitable;

    /// <summary>The size that the wheel asked for, and the point of the screen that stays where it is meanwhile.</summary>
    (float Size, Vector2 Around)? _zoom;

    float _zoomVelocity;

    public WorldCameraController(Camera camera)
    {
        _camera = camera;
        _camera.Object.Rotation = Rotation.Look(-ToCamera);
    }

    public enum ControlCoroutineType
    {
        Move = 0,
        MovePath = 1,
        MoveToEdge = 2,
        Follow = 3,

        /// <summary>The only one that the player can interrupt.</summary>
        Decelerate = 4,
    }

    /// <summary>Half the height of the view, in units of the world.</summary>
    public float Size => _camera.Size;

    /// <summary>In cells.</summary>
    public Vector2 Focus => _localFocus;

    public Vector3 WorldFocus => FieldSpace.ToWorld(_localFocus);

    /// <summary>A <see cref="MoveCameraTo"/> is under way.</summary>
    public bool IsMoving => _moveAwaitable != null;

    bool IGestureControl.stopOnDrag => false;

    bool IsBusy => _coroutineType is not (null or ControlCoroutineType.Decelerate);

    public void SetScene(GameScene scene)
    {
        StopControl();
        (_moveArea, _reach, _cameraSettings) = (scene.viewArea, scene.Reach, scene.cameraSettings);
        _camera.Size = _cameraSettings.startSize;
        SetFocus(ClampPosition(_localFocus));
    }

    public Vector2 ScreenToFieldPos(Vector2 point)
    {
        var ray = _camera.ScreenToRay(point);
        ray.Meets(WorldController.worldPlane, out float distance);
        return FieldSpace.FromWorld(ray.At(distance));
    }

    /// <summary>Puts it there at once.</summary>
    public void SetCameraPosition(Vector3 worldPosition) => SetFocus(ClampPosition(FieldSpace.FromWorld(worldPosition)));

    /// <summary>Sets it at once.</summary>
    public void SetCameraSize(float size)
    {
        _camera.Size = ClampSize(size);
        SetFocus(ClampPosition(_localFocus));
    }

    /// <summary>The size of UI that stands in the world, as the camera sees it now.</summary>
    public float GetUIScale() => Math.Clamp(5.5f / Size, .65f, 1.2f);

    public float ClampSize(float size) => Math.Clamp(size, _cameraSettings.minSize, MathF.Max(_cameraSettings.minSize, _cameraSettings.maxSize));

    /// <summary>Glides to a point of the world. A move that runs already ends there.</summary>
    /// <param name="worldPosition">What comes to stand in the middle.</param>
    /// <param name="customSize">Null keeps the size.</param>
    /// <param name="clampPosition">Stays within the scene's area.</param>
    /// <param name="offset">In cells, from the position.</param>
    /// <param name="onUpdate">Gets the way of each step.</param>
    /// <param name="ease">How it speeds up and slows down.</param>
    public IAwaitable MoveCameraTo(Vector3 worldPosition, float? customSize = null, bool clampPosition = true, Vector2 offset = default,
        Action<Vector3>? onUpdate = null, Ease ease = Ease.InOutQuad)
    {
        var target = FieldSpace.FromWorld(worldPosition) + offset;
        float size = ClampSize(customSize ?? Size);
        var ended = new CallbackAwaitable();
        RunControl(ControlCoroutineType.Move, Move(clampPosition ? ClampPosition(target, size) : target, size, onUpdate, ease), ended);
        return ended;
    }

    /// <summary>Along points of the world, at an even speed.</summary>
    /// <param name="path">What comes to stand in the middle, one after another.</param>
    /// <param name="speed">In units of the world a second.</param>
    /// <param name="fromSize">Null begins with the size of the moment.</param>
    /// <param name="toSize">Null keeps the size.</param>
    /// <param name="ease">How it speeds up and slows down.</param>
    public async Task MoveCameraPath(IReadOnlyList<Vector3> path, float speed, float? fromSize = null, float? toSize = null, Ease ease = Ease.Linear)
    {
        if (path.Count == 0 || speed <= 0)
            return;
        var ended = new CallbackAwaitable();
        var way = new PointsCurve(null, null, [.. path]);
        RunControl(ControlCoroutineType.MovePath, MoveAlong(way, Utils.GetMoveDuration(path, speed), ClampSize(fromSize ?? Size), ClampSize(toSize ?? Size), ease), ended);
        await ended;
    }

    /// <summary>Keeps something in the middle until <see cref="StopControl()"/>.</summary>
    public void StartCameraFollow(SceneObject target) => RunControl(ControlCoroutineType.Follow, Follow(target));

    /// <summary>Pushes the view until it has come to rest at an edge.</summary>
    /// <param name="velocity">In cells a second.</param>
    /// <param name="onComplete">When it rests.</param>
    public void MoveCameraToEdge(Vector2 velocity, Action? onComplete = null) =>
        RunControl(ControlCoroutineType.MoveToEdge, Glide(velocity, decelerates: false, onComplete));

    /// <summary>Ends whatever moves the camera. Who waits for a move goes on.</summary>
    public void StopControl() => RunControl(null, null);

    public void StopControl(ControlCoroutineType type)
    {
        if (_coroutineType == type)
            StopControl();
    }

    public void Zoom(float notches, Vector2 around)
    {
        if (IsBusy)
            return;
        _zoom = (ClampSize((_zoom?.Size ?? Size) * MathF.Pow(.87f, notches)), around);
    }

    /// <summary>Once a frame. A camera at rest costs nothing.</summary>
    public void Update()
    {
        if (_controlCoroutine is { } control)
            if (control.MoveNext())
            {
                _camera.Size = control.Current.Size;
                SetFocus(control.Current.Focus);
            }
            else if (_controlCoroutine == control)
                StopControl();
        if (_zoom is { } zoom)
            StepZoom(zoom.Size, zoom.Around);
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

    /// <summary>Whatever ran before ends. Who waited for it goes on when the new one stands, and may already ask for the next.</summary>
    /// <param name="type">Null for none.</param>
    /// <param name="routine">Gives the view of each frame.</param>
    /// <param name="ended">Is told when it ends, or when another takes its place.</param>
    void RunControl(ControlCoroutineType? type, IEnumerator<(Vector2, float)>? routine, CallbackAwaitable? ended = null)
    {
        var before = _moveAwaitable;
        _zoom = null;
        (_coroutineType, _controlCoroutine, _moveAwaitable) = (type, routine, ended);
        before?.Callback();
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

    IEnumerator<(Vector2, float)> Move(Vector2 toFocus, float toSize, Action<Vector3>? onUpdate, Ease ease)
    {
        var (fromFocus, fromSize) = (_localFocus, Size);
        float speed = FocusSpeed * MathF.Max((fromSize + toSize) / 2 / ZoomMoveInfluence, .1f);
        float duration = MathF.Min(MathF.Max(Vector2.Distance(fromFocus, toFocus) / speed, MathF.Abs(toSize - fromSize) / SizeSpeed), MaxMoveTime);
        for (float time = App.Clock.Delta; ; time += App.Clock.Delta)
        {
            float way = time < duration ? ease.At(time / duration) : 1;
            var focus = Vector2.Lerp(fromFocus, toFocus, way);
            onUpdate?.Invoke(FieldSpace.ToWorld(focus - _localFocus));
            yield return (focus, float.Lerp(fromSize, toSize, way));
            if (time >= duration)
                yield break;
        }
    }

    IEnumerator<(Vector2, float)> MoveAlong(PointsCurve way, float duration, float fromSize, float toSize, Ease ease)
    {
        for (float time = 0; time < duration; time += App.Clock.Delta)
        {
            float share = ease.At(time / duration);
            yield return (ClampPosition(FieldSpace.FromWorld(way[share])), float.Lerp(fromSize, toSize, share));
        }
        yield return (ClampPosition(FieldSpace.FromWorld(way[1])), toSize);
    }

    IEnumerator<(Vector2, float)> Follow(SceneObject target)
    {
        while (!target.IsDestroyed)
            yield return (ClampPosition(FieldSpace.FromWorld(target.WorldPosition)), Size);
    }

    /// <summary>Runs on and comes back from beyond the edges, until it rests.</summary>
    IEnumerator<(Vector2, float)> Glide(Vector2 velocity, bool decelerates, Action? onComplete = null)
    {
        const float Slowest = .05f;
        float sizeVelocity = 0;
        while (true)
        {
            var outer = GetDragRect(Size).Grow(ElasticArea);
            float time = App.Clock.Delta, speed = velocity.Length();
            if (decelerates && speed > 0)
                velocity *= Math.Clamp(1 - time * (DecelerationExpo + DecelerationLinear / speed), 0, 1);
            var (focus, size) = (_localFocus, Size);
            // What has been pulled too far comes back one after the other.
            bool isFree = MathUtils.ElasticClamp(ref focus.X, ref velocity.X, outer.X, outer.Right, ElasticArea, Elasticity, time)
                && MathUtils.ElasticClamp(ref focus.Y, ref velocity.Y, outer.Y, outer.Top, ElasticArea, Elasticity, time)
                && MathUtils.ElasticClamp(ref size, ref sizeVelocity, _cameraSettings.minSize - SizeElasticArea, _cameraSettings.maxSize + SizeElasticArea, SizeElasticArea, SizeElasticity, time);
            yield return (focus, size);
            if (isFree && velocity.LengthSquared() <= Slowest)
                break;
        }
        onComplete?.Invoke();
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

    Vector2 ClampPosition(Vector2 focus) => ClampPosition(focus, Size);

    Vector2 ClampPosition(Vector2 focus, float size)
    {
        var area = GetDragRect(size);
        return Vector2.Clamp(focus, area.Min, area.Max);
    }

    /// <summary>Where the focus may rest. The wider the window, the further it keeps from the edge of the land.</summary>
    RectF GetDragRect(float size)
    {
        // The view lies askew on the cells: so far its corners are away along both axes, also while it is pulled over its edge.
        float corner = (size * App.Window.Size.X / App.Window.Size.Y + size / ToCamera.Y) / MathF.Sqrt(2) + ElasticArea;
        var (min, max) = (Vector2.Max(_moveArea.Min, _reach.Min + new Vector2(corner)), Vector2.Min(_moveArea.Max, _reach.Max - new Vector2(corner)));
        // A window that is too wide for the land shows its middle.
        var middle = (min + max) / 2;
        return RectF.FromCorners(Vector2.Min(min, middle), Vector2.Max(max, middle));
    }

    void SetFocus(Vector2 focus)
    {
        _localFocus = focus;
        UpdateCamera();
    }

    void UpdateCamera() => _camera.Object.Position = FieldSpace.ToWorld(_localFocus) + ToCamera * Distance;
}
