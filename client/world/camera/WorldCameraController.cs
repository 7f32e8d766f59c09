namespace Corvane.World;

/// <summary>Moves and zooms the camera of the world, both for the player and for the game.</summary>
/// <remarks>Only one movement runs at a time: a new one replaces it. This part contains those that the game starts, the other those of the player.</remarks>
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

    ViewLimits _limits;
    WorldCameraSettings _cameraSettings = new(4, 12, 8);

    /// <summary>The current movement, or null while the camera rests.</summary>
    Movement? _movement;

    public WorldCameraController(Camera camera)
    {
        _camera = camera;
        _camera.Object.Rotation = Rotation.Look(-ToCamera);
    }

    /// <summary>A movement, which yields the focus and size of each frame. <c>Ended</c> is null if no caller awaits it.</summary>
    /// <remarks><c>Yields</c> means that the player takes precedence, as in <see cref="MoveCameraTo"/>.</remarks>
    sealed record Movement(ControlCoroutineType Type, IEnumerator<(Vector2 Focus, float Size)> Frames, CallbackAwaitable? Ended = null, bool Yields = false);

    public enum ControlCoroutineType
    {
        Move, MovePath, MoveToEdge, Follow,

        /// <summary>The glide after a drag. The next press stops it.</summary>
        Decelerate,
    }

    /// <summary>Half the height of the view, in world units.</summary>
    public float Size => _camera.Size;

    /// <summary>The point of the ground at the centre of the view, in cells.</summary>
    public Vector2 Focus { get; private set; }

    public Vector3 WorldFocus => FieldSpace.ToWorld(Focus);

    /// <summary>Whether a <see cref="MoveCameraTo"/> or <see cref="MoveCameraPath"/> is running.</summary>
    public bool IsMoving => _movement is { Type: ControlCoroutineType.Move or ControlCoroutineType.MovePath };

    /// <summary>Whether the game moves the camera, so that the player can't.</summary>
    bool IsBusy => _movement is { Type: not ControlCoroutineType.Decelerate, Yields: false };

    public void SetScene(GameScene scene)
    {
        StopControl();
        _limits = new(scene.viewArea, scene.VisibleArea);
        _cameraSettings = scene.cameraSettings;
        _camera.Size = _cameraSettings.startSize;
        UpdateCamera(ClampPosition(Focus));
    }

    public Vector2 ScreenToFieldPos(Vector2 point)
    {
        var ray = _camera.ScreenToRay(point);
        ray.Meets(WorldController.worldPlane, out float distance);
        return FieldSpace.FromWorld(ray.At(distance));
    }

    /// <summary>Moves the centre of the view to a position immediately, within the limits of the scene.</summary>
    public void SetCameraPosition(Vector3 worldPosition) => UpdateCamera(ClampPosition(FieldSpace.FromWorld(worldPosition)));

    /// <summary>Zooms immediately, within the limits of the scene. The size is half the height of the view, in world units.</summary>
    public void SetCameraSize(float size)
    {
        _camera.Size = ClampSize(size);
        UpdateCamera(ClampPosition(Focus));
    }

    /// <summary>Returns the scale at which UI in the world, such as signs, is drawn at the current zoom: 1 if <see cref="Size"/> is 5.5.</summary>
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
            target = _limits.ClampPosition(target, size);
        var ended = new CallbackAwaitable();
        RunControl(new(ControlCoroutineType.Move, Move(target, size, onUpdate, ease, yields), ended, yields));
        return ended;
    }

    /// <summary>Moves the camera along a path, at an average speed in world units per second.</summary>
    /// <remarks>The sizes at the start and at the end are half the height of the view. Null means the current size.</remarks>
    public async Task MoveCameraPath(IReadOnlyList<Vector3> path, float speed, float? fromSize = null, float? toSize = null, Ease ease = Ease.Linear)
    {
        if (path.Count == 0 || speed <= 0)
            return;
        var ended = new CallbackAwaitable();
        var curve = new PointsCurve(null, null, [.. path]);
        var frames = MoveAlong(curve, Utils.GetMoveDuration(path, speed), ClampSize(fromSize ?? Size), ClampSize(toSize ?? Size), ease);
        RunControl(new(ControlCoroutineType.MovePath, frames, ended));
        await ended;
    }

    /// <summary>Keeps an object at the centre of the view until <see cref="StopControl()"/> is called or another movement begins.</summary>
    public void StartCameraFollow(SceneObject target) => RunControl(new(ControlCoroutineType.Follow, Follow(target)));

    /// <summary>Moves the view at a constant speed, in cells per second, until it stops at the edge of the land. Then calls back.</summary>
    public void MoveCameraToEdge(Vector2 velocity, Action? onComplete = null) =>
        RunControl(new(ControlCoroutineType.MoveToEdge, Glide(velocity, decelerates: false, onComplete)));

    /// <summary>Stops every movement of the camera. Callers that await the movement continue.</summary>
    public void StopControl() => RunControl(null);

    public void StopControl(ControlCoroutineType type)
    {
        if (_movement?.Type == type)
            StopControl();
    }

    /// <summary>Stops the current move if it was started with <c>yields: true</c>, which gives the player precedence.</summary>
    public void StopYielding()
    {
        if (_movement is { Yields: true })
            StopControl();
    }

    /// <summary>Continues the current movement. Must be called once per frame.</summary>
    public void Update()
    {
        StepMovement();
        if (_zoom is { } zoom)
            StepZoom(zoom.Size, zoom.Around);
    }

    void StepMovement()
    {
        bool isPaused = _movement is { Yields: true } && WorldController.Touch != null;
        if (_movement is not { } movement || isPaused)
            return;
        if (movement.Frames.MoveNext())
        {
            _camera.Size = movement.Frames.Current.Size;
            UpdateCamera(movement.Frames.Current.Focus);
        }
        // The last step may have started another movement.
        else if (_movement == movement)
            StopControl();
    }

    /// <summary>Starts a movement, or none, and ends the previous one, as well as a zoom with the mouse wheel.</summary>
    /// <remarks>Callers that await the previous movement continue immediately, and may start another one.</remarks>
    void RunControl(Movement? next)
    {
        var before = _movement;
        _zoom = null;
        _movement = next;
        before?.Ended?.Callback();
    }

    IEnumerator<(Vector2, float)> Move(Vector2 toFocus, float toSize, Action<Vector3>? onUpdate, Ease ease, bool yields)
    {
        var fromFocus = Focus;
        float fromSize = Size;
        float speed = FocusSpeed * ((fromSize + toSize) / 2 / ZoomMoveInfluence);
        float moveTime = Vector2.Distance(fromFocus, toFocus) / speed, zoomTime = MathF.Abs(toSize - fromSize) / SizeSpeed;
        float duration = MathF.Min(MathF.Max(moveTime, zoomTime), yields ? MaxYieldingTime : MaxMoveTime);
        // Slow frames make a move longer, because Delta is limited. A move that yields to the player must stay short, so it uses RealDelta.
        float Step() => yields ? App.Clock.RealDelta : App.Clock.Delta;
        for (float time = Step(); ; time += Step())
        {
            float progress = time < duration ? ease.At(time / duration) : 1;
            var focus = Vector2.Lerp(fromFocus, toFocus, progress);
            onUpdate?.Invoke(FieldSpace.ToWorld(focus - Focus));
            yield return (focus, float.Lerp(fromSize, toSize, progress));
            if (time >= duration)
                yield break;
        }
    }

    IEnumerator<(Vector2, float)> MoveAlong(PointsCurve curve, float duration, float fromSize, float toSize, Ease ease)
    {
        (Vector2, float) At(float share) => (ClampPosition(FieldSpace.FromWorld(curve[share])), float.Lerp(fromSize, toSize, share));
        for (float time = 0; time < duration; time += App.Clock.Delta)
            yield return At(ease.At(time / duration));
        yield return At(1);
    }

    IEnumerator<(Vector2, float)> Follow(SceneObject target)
    {
        while (!target.IsDestroyed)
            yield return (ClampPosition(FieldSpace.FromWorld(target.WorldPosition)), Size);
    }

    Vector2 ClampPosition(Vector2 focus) => _limits.ClampPosition(focus, Size);

    /// <summary>Moves the camera so that a point of the ground is at the centre of the view.</summary>
    void UpdateCamera(Vector2 focus)
    {
        Focus = focus;
        _camera.Object.Position = FieldSpace.ToWorld(focus) + ToCamera * Distance;
    }
}
