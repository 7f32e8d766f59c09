namespace Corvane.World;

/// <summary>Moves and zooms the camera of the world, both for the player and for the game.</summary>
/// <remarks>The focus is the point of the ground at the centre of the view, in cells. Only one movement runs at a time: a new one replaces it.</remarks>
public sealed partial class WorldCameraController
{
    /// <summary>Camera moves that the game starts: speed in cells per second, zoom speed in world units per second, and maximum duration in seconds.</summary>
    const float FocusSpeed = 8, SizeSpeed = 4, MaxMoveTime = 1.2f;

    /// <summary>The maximum duration of an interruptible <see cref="MoveCameraTo"/>, in seconds. Short, because the player wants to press something.</summary>
    const float MaxYieldingTime = .3f;

    /// <summary>The <see cref="Size"/> at which the camera moves at <see cref="FocusSpeed"/>. At other sizes, the speed changes in proportion.</summary>
    const float ZoomMoveInfluence = 3;

    /// <summary>The distance of the camera from its focus, in world units.</summary>
    const float Distance = 90;

    /// <summary>The direction from the ground to the camera, with length 1. It never changes.</summary>
    public static readonly Vector3 ToCamera = Vector3.Normalize(new(1, .82f, -1));

    readonly Camera _camera;
    Vector2 _localFocus;
    RectF _moveArea, _reach;
    WorldCameraSettings _cameraSettings = new(4, 12, 8);

    /// <summary>The kind of the current movement. Null if the camera rests, and then the other fields of the movement are empty, too.</summary>
    ControlCoroutineType? _coroutineType;

    /// <summary>Yields the focus and size of each frame.</summary>
    IEnumerator<(Vector2 Focus, float Size)>? _controlCoroutine;

    /// <summary>Completes when the movement has ended or was replaced. Null if no caller awaits it.</summary>
    CallbackAwaitable? _moveAwaitable;

    /// <summary>Whether the player takes precedence over the movement, as in <see cref="MoveCameraTo"/>.</summary>
    bool _yields;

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

        /// <summary>The glide after a drag. The next press stops it.</summary>
        Decelerate = 4,
    }

    /// <summary>Half the height of the view, in world units.</summary>
    public float Size => _camera.Size;

    /// <summary>The point of the ground at the centre of the view, in cells.</summary>
    public Vector2 Focus => _localFocus;

    public Vector3 WorldFocus => FieldSpace.ToWorld(_localFocus);

    /// <summary>Whether a <see cref="MoveCameraTo"/> or <see cref="MoveCameraPath"/> is running.</summary>
    public bool IsMoving => _moveAwaitable != null;

    bool IsBusy => _coroutineType is not (null or ControlCoroutineType.Decelerate) && !_yields;

    public void SetScene(GameScene scene)
    {
        StopControl();
        _moveArea = scene.viewArea;
        _reach = scene.VisibleArea;
        _cameraSettings = scene.cameraSettings;
        _camera.Size = _cameraSettings.startSize;
        SetFocus(ClampPosition(_localFocus));
    }

    public Vector2 ScreenToFieldPos(Vector2 point)
    {
        var ray = _camera.ScreenToRay(point);
        ray.Meets(WorldController.worldPlane, out float distance);
        return FieldSpace.FromWorld(ray.At(distance));
    }

    /// <summary>Moves the centre of the view to a position immediately, within the limits of the scene.</summary>
    public void SetCameraPosition(Vector3 worldPosition) => SetFocus(ClampPosition(FieldSpace.FromWorld(worldPosition)));

    /// <summary>Zooms immediately, within the limits of the scene. The size is half the height of the view, in world units.</summary>
    public void SetCameraSize(float size)
    {
        _camera.Size = ClampSize(size);
        SetFocus(ClampPosition(_localFocus));
    }

    /// <summary>Returns the scale at which UI in the world, such as signs, is drawn at the current zoom.</summary>
    public float GetUIScale() => Math.Clamp(5.5f / Size, .65f, 1.2f);

    public float ClampSize(float size) => Math.Clamp(size, _cameraSettings.minSize, MathF.Max(_cameraSettings.minSize, _cameraSettings.maxSize));

    /// <summary>Moves the camera smoothly to a position. Replaces any movement that is still running.</summary>
    /// <param name="worldPosition">The new centre of the view.</param>
    /// <param name="customSize">Half the height of the view at the end, in world units. Null keeps the current size.</param>
    /// <param name="clampPosition">Whether the view stays within the limits of the scene.</param>
    /// <param name="offset">A distance that is added to the position, in cells.</param>
    /// <param name="onUpdate">Called in each frame with the distance that the view moves, in world units.</param>
    /// <param name="ease">How the movement speeds up and slows down.</param>
    /// <param name="yields">Whether a drag or zoom ends the move and a press pauses it. Otherwise the player can't move the camera until the end.</param>
    /// <returns>Completes when the move has ended or was replaced.</returns>
    public IAwaitable MoveCameraTo(Vector3 worldPosition, float? customSize = null, bool clampPosition = true, Vector2 offset = default,
        Action<Vector3>? onUpdate = null, Ease ease = Ease.InOutQuad, bool yields = false)
    {
        var target = FieldSpace.FromWorld(worldPosition) + offset;
        float size = ClampSize(customSize ?? Size);
        if (clampPosition)
            target = ClampPosition(target, size);
        var ended = new CallbackAwaitable();
        RunControl(ControlCoroutineType.Move, Move(target, size, onUpdate, ease, yields), ended, yields);
        return ended;
    }

    /// <summary>Moves the camera along a path.</summary>
    /// <param name="path">The points that the centre of the view passes.</param>
    /// <param name="speed">The average speed, in world units per second.</param>
    /// <param name="fromSize">Half the height of the view at the start, in world units. Null starts with the current size.</param>
    /// <param name="toSize">Half the height of the view at the end. Null ends with the current size.</param>
    /// <param name="ease">How the movement speeds up and slows down.</param>
    public async Task MoveCameraPath(IReadOnlyList<Vector3> path, float speed, float? fromSize = null, float? toSize = null, Ease ease = Ease.Linear)
    {
        if (path.Count == 0 || speed <= 0)
            return;
        var ended = new CallbackAwaitable();
        var curve = new PointsCurve(null, null, [.. path]);
        RunControl(
            ControlCoroutineType.MovePath,
            MoveAlong(curve, Utils.GetMoveDuration(path, speed), ClampSize(fromSize ?? Size), ClampSize(toSize ?? Size), ease),
            ended);
        await ended;
    }

    /// <summary>Keeps an object at the centre of the view until <see cref="StopControl()"/> is called or another movement begins.</summary>
    public void StartCameraFollow(SceneObject target) => RunControl(ControlCoroutineType.Follow, Follow(target));

    /// <summary>Moves the view at a constant speed until it stops at the edge of the land.</summary>
    /// <param name="velocity">The speed and direction, in cells per second.</param>
    /// <param name="onComplete">Called when the view has stopped, but not if another movement replaces this one.</param>
    public void MoveCameraToEdge(Vector2 velocity, Action? onComplete = null) =>
        RunControl(ControlCoroutineType.MoveToEdge, Glide(velocity, decelerates: false, onComplete));

    /// <summary>Stops every movement of the camera. Callers that await the movement continue.</summary>
    public void StopControl() => RunControl(null, null);

    public void StopControl(ControlCoroutineType type)
    {
        if (_coroutineType == type)
            StopControl();
    }

    /// <summary>Stops the current move if it was started with <c>yields: true</c>, which gives the player precedence.</summary>
    public void StopYielding()
    {
        if (_yields)
            StopControl();
    }

    /// <summary>Continues the current movement. Must be called once per frame.</summary>
    public void Update()
    {
        if (_controlCoroutine is { } control && !(_yields && WorldController.Touch != null))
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

    /// <summary>Starts a movement and ends the previous one. Callers that await the previous one continue immediately and may start another movement.</summary>
    /// <param name="type">The kind of the new movement, or null to stop the camera.</param>
    /// <param name="routine">Yields the focus and size of each frame.</param>
    /// <param name="ended">Completes when the new movement has ended or was replaced.</param>
    /// <param name="yields">Whether the player takes precedence, as in <see cref="MoveCameraTo"/>.</param>
    void RunControl(ControlCoroutineType? type, IEnumerator<(Vector2, float)>? routine, CallbackAwaitable? ended = null, bool yields = false)
    {
        var before = _moveAwaitable;
        _zoom = null;
        _coroutineType = type;
        _controlCoroutine = routine;
        _moveAwaitable = ended;
        _yields = yields;
        before?.Callback();
    }

    IEnumerator<(Vector2, float)> Move(Vector2 toFocus, float toSize, Action<Vector3>? onUpdate, Ease ease, bool yields)
    {
        var fromFocus = _localFocus;
        float fromSize = Size;
        float speed = FocusSpeed * MathF.Max((fromSize + toSize) / 2 / ZoomMoveInfluence, .1f);
        float duration = MathF.Min(
            MathF.Max(Vector2.Distance(fromFocus, toFocus) / speed, MathF.Abs(toSize - fromSize) / SizeSpeed),
            yields ? MaxYieldingTime : MaxMoveTime);
        // Slow frames make a move longer, because Delta is limited. A move that yields to the player must stay short, so it uses RealDelta.
        float Step() => yields ? App.Clock.RealDelta : App.Clock.Delta;
        for (float time = Step(); ; time += Step())
        {
            float progress = time < duration ? ease.At(time / duration) : 1;
            var focus = Vector2.Lerp(fromFocus, toFocus, progress);
            onUpdate?.Invoke(FieldSpace.ToWorld(focus - _localFocus));
            yield return (focus, float.Lerp(fromSize, toSize, progress));
            if (time >= duration)
                yield break;
        }
    }

    IEnumerator<(Vector2, float)> MoveAlong(PointsCurve curve, float duration, float fromSize, float toSize, Ease ease)
    {
        for (float time = 0; time < duration; time += App.Clock.Delta)
        {
            float share = ease.At(time / duration);
            yield return (ClampPosition(FieldSpace.FromWorld(curve[share])), float.Lerp(fromSize, toSize, share));
        }
        yield return (ClampPosition(FieldSpace.FromWorld(curve[1])), toSize);
    }

    IEnumerator<(Vector2, float)> Follow(SceneObject target)
    {
        while (!target.IsDestroyed)
            yield return (ClampPosition(FieldSpace.FromWorld(target.WorldPosition)), Size);
    }

    Vector2 ClampPosition(Vector2 focus) => ClampPosition(focus, Size);

    Vector2 ClampPosition(Vector2 focus, float size)
    {
        var area = GetDragRect(size);
        return Vector2.Clamp(focus, area.Min, area.Max);
    }

    /// <summary>Returns the area in which the focus may rest, in cells. With a wider window, the focus stays further away from the edge of the land.</summary>
    RectF GetDragRect(float size)
    {
        // The view is turned by 45 degrees against the cells, so its corners extend furthest along each axis.
        // The player can pull the view beyond its limits by ElasticArea. Even then, it mustn't show more than the land.
        var seen = GetCameraRectSize(size);
        float corner = (seen.X + seen.Y) / 2 / MathF.Sqrt(2) + ElasticArea;
        var min = Vector2.Max(_moveArea.Min, _reach.Min + new Vector2(corner));
        var max = Vector2.Min(_moveArea.Max, _reach.Max - new Vector2(corner));
        // If the window is too wide for the land, the focus stays at the middle of the land.
        var middle = (min + max) / 2;
        return RectF.FromCorners(Vector2.Min(min, middle), Vector2.Max(max, middle));
    }

    /// <summary>Returns the size of the ground that the window shows, in world units: from left to right, and from near to far.</summary>
    static Vector2 GetCameraRectSize(float size) => 2 * size * new Vector2(App.Window.Size.X / App.Window.Size.Y, 1 / ToCamera.Y);

    void SetFocus(Vector2 focus)
    {
        _localFocus = focus;
        UpdateCamera();
    }

    void UpdateCamera() => _camera.Object.Position = FieldSpace.ToWorld(_localFocus) + ToCamera * Distance;
}
