namespace Corvane;

/// <summary>Moves the camera over the land: by drags with inertia, by the wheel, and on behalf of the game.</summary>
/// <remarks>The focus is the point of the ground in the middle of the view, in cells of the farm.</remarks>
public sealed class WorldCameraController : IGestureControl
{
    /// <summary>How far a drag may pull the view over its edge. It springs back.</summary>
    const float ElasticArea = 3;

    /// <summary>Cells a second below which the glide after a drag ends.</summary>
    const float SlowestGlide = .05f;

    const float Distance = 90;

    static readonly Vector3 ToCamera = Vector3.Normalize(new(1, .82f, -1));

    readonly Camera _camera;
    Vector2 _focus, _velocity, _grabbed;
    bool _isDragged;
    RectF _viewArea;
    LandData.CameraSizes _sizes = new();

    /// <summary>The size that the wheel asked for, and the point of the screen that stays where it is meanwhile.</summary>
    (float Size, Vector2 Around)? _zoom;

    Tween? _move;

    public WorldCameraController(Camera camera)
    {
        _camera = camera;
        _camera.Object.Rotation = Rotation.Look(-ToCamera);
    }

    /// <summary>Half the height of the view, in units of the world.</summary>
    public float Size => _camera.Size;

    /// <summary>What stands in the middle of the view.</summary>
    public Vector2 Focus => _focus;

    bool IGestureControl.StopOnDrag => false;

    public void SetScene(HomeScene scene)
    {
        _viewArea = scene.ViewArea;
        _sizes = scene.CameraSizes;
        _camera.Size = _sizes.startSize;
        _focus = scene.CameraStartPosition;
        UpdateCamera();
    }

    public Vector2 ScreenToFieldPos(Vector2 point)
    {
        var ray = _camera.ScreenToRay(point);
        ray.Meets(new Plane(Vector3.UnitY, 0), out float distance);
        return FieldSpace.FromWorld(ray.At(distance));
    }

    /// <summary>Glides to a point of the farm.</summary>
    /// <param name="field">What comes to stand in the middle.</param>
    /// <param name="size">Null keeps the size.</param>
    public Task MoveCameraTo(Vector2 field, float? size = null)
    {
        StopControl();
        var (fromFocus, fromSize) = (_focus, Size);
        var toFocus = Clamp(field);
        float toSize = Math.Clamp(size ?? Size, _sizes.minSize, _sizes.maxSize);
        float seconds = Math.Clamp(Vector2.Distance(fromFocus, toFocus) / 12 + MathF.Abs(toSize - fromSize) / 4, .25f, 1.2f);
        _move = _camera.Animate(0, 1, seconds, way =>
        {
            _focus = Vector2.Lerp(fromFocus, toFocus, way);
            _camera.Size = float.Lerp(fromSize, toSize, way);
            UpdateCamera();
        }, Ease.InOutQuad);
        return _move.Ended;
    }

    /// <summary>Ends whatever moves the camera.</summary>
    public void StopControl()
    {
        _move?.Kill();
        _move = null;
        _velocity = default;
        _zoom = null;
    }

    public void Zoom(float notches, Vector2 around)
    {
        _move?.Kill();
        float wanted = (_zoom?.Size ?? Size) * MathF.Pow(.87f, notches);
        _zoom = (Math.Clamp(wanted, _sizes.minSize, _sizes.maxSize), around);
    }

    /// <summary>Once a frame. A camera at rest costs nothing.</summary>
    public void Update()
    {
        float seconds = App.Clock.Delta;
        if (_zoom is { } zoom)
            StepZoom(zoom.Size, zoom.Around, seconds);
        if (!_isDragged)
            Glide(seconds);
    }

    void IGestureControl.StartGestureControl(Vector2 point)
    {
        StopControl();
        _isDragged = true;
        _grabbed = ScreenToFieldPos(point);
    }

    bool IGestureControl.UpdateGestureControl(Vector2 point, float seconds)
    {
        // The ground follows the pointer; over the edge it lags behind.
        var wanted = _focus + _grabbed - ScreenToFieldPos(point);
        var inside = Clamp(wanted);
        var over = Vector2.Clamp((wanted - inside) * .5f, new(-ElasticArea), new(ElasticArea));
        var before = _focus;
        _focus = inside + over;
        if (App.Clock.Delta > 0)
            _velocity = Vector2.Lerp(_velocity, (_focus - before) / App.Clock.Delta, .35f);
        if (_focus != before)
            UpdateCamera();
        return true;
    }

    void IGestureControl.StopGestureControl(Vector2 point, float seconds, bool touchUp) => _isDragged = false;

    void StepZoom(float size, Vector2 around, float seconds)
    {
        var before = ScreenToFieldPos(around);
        float left = size - Size;
        if (MathF.Abs(left) < .005f)
        {
            _camera.Size = size;
            _zoom = null;
        }
        else
            _camera.Size += left * MathF.Min(1, 12 * seconds);
        _focus = Clamp(_focus + before - ScreenToFieldPos(around));
        UpdateCamera();
    }

    void Glide(float seconds)
    {
        var inside = Clamp(_focus);
        bool isOver = inside != _focus;
        if (!isOver && _velocity.LengthSquared() < SlowestGlide * SlowestGlide)
            return;
        if (isOver)
        {
            _velocity = default;
            _focus = Vector2.DistanceSquared(_focus, inside) < 1e-5f ? inside : Vector2.Lerp(_focus, inside, MathF.Min(1, 10 * seconds));
        }
        else
        {
            _focus = Clamp(_focus + _velocity * seconds);
            _velocity *= MathF.Exp(-5 * seconds);
        }
        UpdateCamera();
    }

    Vector2 Clamp(Vector2 focus) => Vector2.Clamp(focus, _viewArea.Min, _viewArea.Max);

    void UpdateCamera() => _camera.Object.Position = FieldSpace.ToWorld(_focus) + ToCamera * Distance;
}
