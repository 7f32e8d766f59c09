namespace Corvane.World;

/// <summary>Moves the camera over the land: by drags with inertia, by the wheel, and on behalf of the game.</summary>
/// <remarks>The focus is the point of the ground in the middle of the view, in cells. One control runs at a time.</remarks>
public sealed partial class WorldCameraController
{
    /// <summary>Cells and sizes a second of a move on behalf of the game, and its longest time.</summary>
    const float FocusSpeed = 8, SizeSpeed = 4, MaxMoveTime = 1.2f;

    /// <summary>The longest time of one that yields: the player's hand is already on the way.</summary>
    const float MaxYieldingTime = .3f;

    /// <summary>At this size the focus moves at <see cref="FocusSpeed"/>; faster when more is seen.</summary>
    const float ZoomMoveInfluence = 3;

    /// <summary>How far the camera is from the ground.</summary>
    const float Distance = 90;

    static readonly Vector3 ToCamera = Vector3.Normalize(new(1, .82f, -1));

    readonly Camera _camera;
    Vector2 _localFocus;
    RectF _moveArea, _reach;
    WorldCameraSettings _cameraSettings = new(4, 12, 8);

    ControlCoroutineType? _coroutineType;
    IEnumerator<(Vector2 Focus, float Size)>? _controlCoroutine;
    CallbackAwaitable? _moveAwaitable;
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

        /// <summary>What the player has set going, and can stop.</summary>
        Decelerate = 4,
    }

    /// <summary>Half the height of the view, in units of the world.</summary>
    public float Size => _camera.Size;

    /// <summary>In cells.</summary>
    public Vector2 Focus => _localFocus;

    public Vector3 WorldFocus => FieldSpace.ToWorld(_localFocus);

    /// <summary>A <see cref="MoveCameraTo"/> is under way.</summary>
    public bool IsMoving => _moveAwaitable != null;

    bool IsBusy => _coroutineType is not (null or ControlCoroutineType.Decelerate) && !_yields;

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
    /// <param name="yields">It makes room for something and is soon over. The player may move the camera meanwhile, which ends it, and while they press something it waits: they aim at what they see. Else they have to wait.</param>
    public IAwaitable MoveCameraTo(Vector3 worldPosition, float? customSize = null, bool clampPosition = true, Vector2 offset = default,
        Action<Vector3>? onUpdate = null, Ease ease = Ease.InOutQuad, bool yields = false)
    {
        var target = FieldSpace.FromWorld(worldPosition) + offset;
        float size = ClampSize(customSize ?? Size);
        var ended = new CallbackAwaitable();
        RunControl(ControlCoroutineType.Move, Move(clampPosition ? ClampPosition(target, size) : target, size, onUpdate, ease), ended, yields);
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

    /// <summary>Ends a move that yields, if one is under way.</summary>
    public void StopYielding()
    {
        if (_yields)
            StopControl();
    }

    /// <summary>Once a frame. A camera at rest costs nothing.</summary>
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

    /// <summary>Whatever ran before ends. Who waited for it goes on when the new one stands, and may already ask for the next.</summary>
    /// <param name="type">Null for none.</param>
    /// <param name="routine">Gives the view of each frame.</param>
    /// <param name="ended">Is told when it ends, or when another takes its place.</param>
    /// <param name="yields">As in <see cref="MoveCameraTo"/>.</param>
    void RunControl(ControlCoroutineType? type, IEnumerator<(Vector2, float)>? routine, CallbackAwaitable? ended = null, bool yields = false)
    {
        var before = _moveAwaitable;
        _zoom = null;
        (_coroutineType, _controlCoroutine, _moveAwaitable, _yields) = (type, routine, ended, yields);
        before?.Callback();
    }

    IEnumerator<(Vector2, float)> Move(Vector2 toFocus, float toSize, Action<Vector3>? onUpdate, Ease ease)
    {
        var (fromFocus, fromSize) = (_localFocus, Size);
        float speed = FocusSpeed * MathF.Max((fromSize + toSize) / 2 / ZoomMoveInfluence, .1f);
        float duration = MathF.Min(MathF.Max(Vector2.Distance(fromFocus, toFocus) / speed, MathF.Abs(toSize - fromSize) / SizeSpeed), _yields ? MaxYieldingTime : MaxMoveTime);
        // Who yields is out of the way just as soon where frames take long.
        float Step() => _yields ? App.Clock.RealDelta : App.Clock.Delta;
        for (float time = Step(); ; time += Step())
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
        var seen = GetCameraRectSize(size);
        float corner = (seen.X + seen.Y) / 2 / MathF.Sqrt(2) + ElasticArea;
        var (min, max) = (Vector2.Max(_moveArea.Min, _reach.Min + new Vector2(corner)), Vector2.Min(_moveArea.Max, _reach.Max - new Vector2(corner)));
        // A window that is too wide for the land shows its middle.
        var middle = (min + max) / 2;
        return RectF.FromCorners(Vector2.Min(min, middle), Vector2.Max(max, middle));
    }

    /// <summary>Of the ground in the window: from left to right, and from near to far.</summary>
    static Vector2 GetCameraRectSize(float size) => 2 * size * new Vector2(App.Window.Size.X / App.Window.Size.Y, 1 / ToCamera.Y);

    void SetFocus(Vector2 focus)
    {
        _localFocus = focus;
        UpdateCamera();
    }

    void UpdateCamera() => _camera.Object.Position = FieldSpace.ToWorld(_localFocus) + ToCamera * Distance;
}
