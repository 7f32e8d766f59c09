namespace Corvane.World;

/// <summary>Moves and zooms the camera of the world, both for the player and for the game.</summary>
/// <remarks>Only one movement runs at a time: a new one replaces it. This part runs the movements, and the others start them.</remarks>
public sealed partial class WorldCameraController
{
    /// <summary>The distance of the camera from its focus, in world units. It doesn't change what is visible, because the camera is orthographic.</summary>
    const float Distance = 90;

    /// <summary>The direction from the ground to the camera, with length 1. It never changes.</summary>
    public static readonly Vector3 ToCamera = Vector3.Normalize(new(1, .82f, -1));

    readonly Camera _camera;

    /// <summary>The limits of the current scene. Before the first one, only those of the size are set.</summary>
    ViewLimits _limits = new(default, default, new(minSize: 4, maxSize: 12, startSize: 8));

    /// <summary>The current movement, or null while the camera rests.</summary>
    Movement? _movement;

    public WorldCameraController(Camera camera)
    {
        _camera = camera;
        _camera.Object.Rotation = Rotation.Look(-ToCamera);
    }

    /// <summary>What the camera shows: the values of <see cref="WorldCameraController.Focus"/> and <see cref="WorldCameraController.Size"/>.</summary>
    readonly record struct View(Vector2 Focus, float Size);

    /// <param name="Frames">Yields the view for each frame.</param>
    /// <param name="Ended">Completes when the movement has ended or was replaced. Null if no caller awaits it.</param>
    sealed record Movement(ControlCoroutineType Type, IEnumerator<View> Frames, CallbackAwaitable? Ended = null);

    /// <summary>The kinds of movements. The player can only interrupt the last two.</summary>
    public enum ControlCoroutineType
    {
        Move, MovePath, MoveToEdge, Follow,

        /// <summary>The glide after a drag. The next press stops it.</summary>
        Decelerate,

        /// <inheritdoc cref="WorldCameraController.Nudge"/>
        Nudge,
    }

    /// <summary>Half the height of the view, in world units.</summary>
    public float Size => _camera.Size;

    /// <summary>The point of the ground at the centre of the view, in cells.</summary>
    public Vector2 Focus { get; private set; }

    public Vector3 WorldFocus => FieldSpace.ToWorld(Focus);

    /// <summary>Whether the game moves the camera to a position or along a path.</summary>
    public bool IsMoving => _movement is { Type: ControlCoroutineType.Move or ControlCoroutineType.MovePath or ControlCoroutineType.Nudge };

    /// <summary>Whether the player can't move the camera, because the game does.</summary>
    bool IsBusy => _movement is { Type: not (ControlCoroutineType.Decelerate or ControlCoroutineType.Nudge) };

    public void SetScene(GameScene scene)
    {
        StopControl();
        _limits = new(scene.viewArea, scene.VisibleArea, scene.cameraSettings);
        _camera.Size = _limits.CameraSettings.startSize;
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

    public float ClampSize(float size) => _limits.ClampSize(size);

    /// <summary>Stops every movement of the camera. Callers that await the movement continue.</summary>
    public void StopControl() => RunControl(null);

    public void StopControl(ControlCoroutineType type)
    {
        if (_movement?.Type == type)
            StopControl();
    }

    /// <summary>Continues the current movement and the zoom of the mouse wheel. Must be called once per frame.</summary>
    public void Update()
    {
        StepMovement();
        StepZoom();
    }

    void StepMovement()
    {
        if (_movement is not { } movement)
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

    Vector2 ClampPosition(Vector2 focus) => _limits.ClampPosition(focus, Size);

    /// <summary>Moves the camera so that a point of the ground is at the centre of the view.</summary>
    void UpdateCamera(Vector2 focus)
    {
        Focus = focus;
        _camera.Object.Position = FieldSpace.ToWorld(focus) + ToCamera * Distance;
    }
}
