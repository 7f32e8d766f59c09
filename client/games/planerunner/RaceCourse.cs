namespace Corvane.Games;

/// <summary>The course of a race over the river, and the camera that follows the plane. Converts positions on the course to the world and the screen.</summary>
/// <remarks>Positions on the course are in UI units, as on the screen: x runs to the right from the start of the race, y up from the middle lane.</remarks>
public sealed class RaceCourse : Component
{
    /// <summary>The height above the water at which the plane flies, in world units.</summary>
    public const float FlightHeight = 1.2f;

    /// <summary>How far the middle of the screen is ahead of the plane, in UI units.</summary>
    public const float CameraLead = 160;

    /// <summary>How far the middle of the screen is above the middle lane, in UI units.</summary>
    const float CameraRise = 16;

    /// <summary>The height of the visible area in world units, and the number of UI units in a world unit.</summary>
    const float ViewHeight = 11, Unit = 1080 / ViewHeight;

    /// <summary>The distance of the camera from the river, in world units. It doesn't change the picture, because the camera has no perspective.</summary>
    const float CameraDistance = 90;

    /// <summary>The rotation with which models face the viewer.</summary>
    public static readonly Quaternion Front = Rotation.FromDegrees(0, -45, 0);

    /// <summary>The position of the course in the world. It is so far from the farm that the farm's cameras don't show the river.</summary>
    static readonly Vector3 Origin = new(1000, 0, 0);

    static readonly Vector3 ToCamera = Vector3.Normalize(new(1, .82f, -1));

    readonly Camera _camera = new()
    {
        Order = 1,
        Background = Color.Hex(0x4CBFDC),
        Orthographic = true,
        Near = 20,
        Far = 200,
        Enabled = false,
        Object = { Rotation = Rotation.Look(-ToCamera) },
    };

    /// <summary>The directions in the world that are to the right and up on the screen.</summary>
    readonly Vector3 _right, _up;

    public RaceCourse()
    {
        var eye = _camera.Object;
        _right = eye.Right;
        _up = eye.Up;
        Forward = eye.Forward;
        Landscape = new(this);
        Guests = new(this);
        Object.Position = Origin;
        With = [Landscape];
        Children = [_camera, Guests];
    }

    public RaceLandscape Landscape { get; }

    public RaceGuests Guests { get; }

    /// <summary>The direction in the world in which the camera looks.</summary>
    public Vector3 Forward { get; }

    /// <summary>The position along the river that the camera follows, usually that of the plane.</summary>
    public float ScrollPosition
    {
        get;
        set
        {
            field = value;
            MoveCamera();
        }
    }

    /// <summary>The distance from the plane to the right edge of the screen, in UI units.</summary>
    public float ViewDistance => CameraLead + HalfWidth;

    /// <summary>The distance from the plane to the left edge of the screen, in UI units.</summary>
    public float Behind => HalfWidth - CameraLead;

    /// <summary>Half the width of the screen, in UI units.</summary>
    static float HalfWidth => KitCanvas.Width / 2;

    /// <summary>Converts a position on the course to a point in this object's own space.</summary>
    /// <param name="height">The height of the point above the water, in world units.</param>
    public Vector3 At(Vector2 position, float height = 0)
    {
        // This point is at the right place on the screen, but at any height. It moves along the line of sight, where all points are at the same place.
        var point = (_right * position.X + _up * position.Y) / Unit;
        return point + Forward * ((height - point.Y) / Forward.Y);
    }

    /// <summary>Converts a position on the course to one in screen pixels.</summary>
    public Vector2 ToScreen(Vector2 position) => _camera.WorldToScreen(Object.ToWorld(At(position))).AsVector2();

    /// <summary>Returns the rotation for a flag that hangs from a line and faces the viewer.</summary>
    /// <param name="direction">The direction of the line.</param>
    public Quaternion Facing(Vector3 direction)
    {
        Vector3 x = Vector3.Normalize(direction), y = Vector3.Cross(Forward, x);
        return Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, Forward.X, Forward.Y, Forward.Z, 0, 0, 0, 0, 1));
    }

    public void Show() => _camera.Enabled = true;

    /// <summary>Draws the whole course once. Otherwise the race would stutter whenever something is drawn for the first time.</summary>
    public void DrawAhead()
    {
        // After the length of the longest layer, each object has been visible once. Each small picture shows a little more than one step.
        for (float x = ScrollPosition; x < ScrollPosition + RaceScenery.Layers.Max(layer => layer.Length); x += 1600)
            RenderPicture(new(x, CameraRise), ViewHeight / 2, 320, 180).Dispose();
    }

    /// <summary>Renders a picture of a part of the course.</summary>
    /// <param name="position">The position in the middle of the picture.</param>
    /// <param name="size">Half the height of the visible area, in world units.</param>
    /// <param name="width">The width of the picture, in pixels, as is the height.</param>
    public RenderTarget RenderPicture(Vector2 position, float size, int width, int height)
    {
        var photo = new RenderTarget(width, height);
        var (usualPosition, usualSize) = (_camera.Object.Position, _camera.Size);
        LookAt(position);
        _camera.Size = size;
        _camera.Render(photo);
        _camera.Object.Position = usualPosition;
        _camera.Size = usualSize;
        return photo;
    }

    protected override void OnEnable()
    {
        _camera.OnlyScene = Object.Scene;
        OwnWhileEnabled(App.Window.Resized.Follow(Fit));
        Fit();
    }

    /// <summary>Adapts the camera to the size of the window, so that a UI unit on the course is as long as one on the screen.</summary>
    void Fit()
    {
        _camera.Size = HalfWidth / (App.Window.Size.X / App.Window.Size.Y) / Unit;
        MoveCamera();
    }

    void MoveCamera()
    {
        float middle = ScrollPosition + CameraLead;
        LookAt(new(middle, CameraRise));
        Landscape.MoveTo(middle);
    }

    void LookAt(Vector2 position) => _camera.Object.Position = At(position) + ToCamera * CameraDistance;
}
