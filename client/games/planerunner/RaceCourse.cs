namespace Corvane.Games;

/// <summary>The river of a race, with its banks and the camera that follows the plane. Converts positions on the course to the world and the screen.</summary>
/// <remarks>Positions on the course are in UI units: x runs along the river from the start of the race, y runs up from the middle lane.</remarks>
public sealed class RaceCourse : Component
{
    /// <summary>The number of UI units in a world unit.</summary>
    public const float Unit = UIHeight / ViewHeight;

    /// <summary>The height above the water at which the plane flies, in world units.</summary>
    public const float Air = 1.2f;

    /// <summary>How far the middle of the screen is ahead of the plane, in UI units.</summary>
    public const float Ahead = 160;

    /// <summary>The height of the visible area, in UI units and in world units.</summary>
    const float UIHeight = 1080, ViewHeight = 11;

    /// <summary>How far the middle lane is below the centre of the visible area, in UI units.</summary>
    const float Below = 16;

    /// <summary>The rotation with which models face the viewer.</summary>
    public static readonly Quaternion Front = Rotation.FromDegrees(0, -45, 0);

    /// <summary>The distance of the camera from the river, in world units. It doesn't change the picture, because the camera has no perspective.</summary>
    const float EyeDistance = 90;

    /// <summary>The position of the course in the world. It is so far from the farm that the farm's cameras don't show the river.</summary>
    static readonly Vector3 Away = new(1000, 0, 0);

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

    readonly List<RaceScenery> _scenery = [];

    /// <summary>The rows of corks on the water that separate the lanes.</summary>
    readonly List<SceneObject> _corks = [];

    readonly Vector3 _right, _up;

    public RaceCourse()
    {
        var eye = _camera.Object;
        _right = eye.Right;
        _up = eye.Up;
        Forward = eye.Forward;
        Guests = new(this);
        Object.Position = Away;
        Children = [_camera, Guests];
    }

    public RaceGuests Guests { get; }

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
    public float ViewDistance => Ahead + HalfWidth;

    /// <summary>The distance from the plane to the left edge of the screen, in UI units.</summary>
    public float Behind => HalfWidth - Ahead;

    static float HalfWidth => KitCanvas.Width / 2;

    /// <summary>Converts a position on the course to a point in this object's own space.</summary>
    /// <param name="height">The height of the point above the water, in world units.</param>
    public Vector3 At(Vector2 position, float height = 0)
    {
        // This point is at the right place in the picture, but at any height. It moves along the line of sight, which doesn't change the picture.
        var point = (_right * position.X + _up * position.Y) / Unit;
        return point + Forward * ((height - point.Y) / Forward.Y);
    }

    public Vector2 ToScreen(Vector2 position) => _camera.WorldToScreen(Object.ToWorld(At(position))).AsVector2();

    /// <summary>Sinks the corks that separate the lanes.</summary>
    public void HideLanes() => this.Animate(0, -1, .5f, height =>
    {
        foreach (var row in _corks)
            row.Position = new(0, height, 0);
    }, Ease.InQuad);

    /// <summary>Starts to draw the course on the screen.</summary>
    public void Show() => _camera.Enabled = true;

    /// <summary>Renders a picture of a part of the course.</summary>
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

    /// <summary>Draws the whole course once. Otherwise the race would stutter whenever something is drawn for the first time.</summary>
    public void DrawAhead()
    {
        // Each small picture shows a little more than one step.
        for (float x = ScrollPosition; x < ScrollPosition + RaceScenery.Longest; x += 1600)
            RenderPicture(new(x, Below), ViewHeight / 2, 320, 180).Dispose();
    }

    /// <summary>Returns the rotation for a flag that hangs from a line and faces the viewer.</summary>
    public Quaternion Facing(Vector3 direction)
    {
        Vector3 x = Vector3.Normalize(direction), y = Vector3.Cross(Forward, x);
        return Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, Forward.X, Forward.Y, Forward.Z, 0, 0, 0, 0, 1));
    }

    public void Add(SceneObject thing, Vector2 position, float height = 0)
    {
        Object.AddChild(thing);
        thing.Position = At(position, height);
    }

    /// <summary>Creates the river and its scenery. Must be called once, before the race starts.</summary>
    public async Task Build()
    {
        var water = Own(new Material(Shader.Water));
        water.SetKeyword("FOAM", true);
        foreach (var pattern in Quality.IsShadow ? RaceScenery.Layers : [.. RaceScenery.Layers, RaceScenery.Streaks])
        {
            var layer = pattern.Fill(2 * HalfWidth);
            var models = await Task.WhenAll(layer.Things.Select(thing => App.Assets.BuildAsync(thing.Model)));
            if (IsDestroyed)
                return;
            foreach (var (model, thing) in models.Zip(layer.Things))
                Place(model, thing, water);
            _scenery.Add(new(this, layer, models));
        }
        ScrollPosition = 0;
    }

    /// <summary>Adds a part of the scenery at its first position.</summary>
    void Place(SceneObject model, RaceScenery.Thing thing, Material water)
    {
        model.Find($"{thing.Model}/water")?.Get<MeshRenderer>()?.Material = water;
        if (model.Find($"{thing.Model}/corks") is { } corks)
            _corks.Add(corks);
        model.Rotation = Rotation.FromDegrees(0, thing.Turn, 0);
        model.Scale = new(thing.Size);
        Add(model, new(thing.X, thing.Y));
        if (thing.Movement is { } movement && App.Assets.Get<Model>(thing.Model).Clip(movement) is { } clip)
            PlayOutOfStep(model, clip, thing.X);
    }

    /// <summary>Repeats an animation. It starts at a moment that depends on the object's position, so that neighbours don't move in step.</summary>
    internal static void PlayOutOfStep(SceneObject model, Clip clip, float x)
    {
        // Any factor works with which the positions of neighbours have different fractional parts.
        float start = x * .37f % 1;
        model.Add(new ClipPlayer()).Add(clip).Time = clip.Seconds * start;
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

    /// <summary>Moves the camera to the <see cref="ScrollPosition"/>, and the scenery to where the camera sees it.</summary>
    void MoveCamera()
    {
        float middle = ScrollPosition + Ahead;
        LookAt(new(middle, Below));
        foreach (var scenery in _scenery)
            scenery.MoveTo(middle, HalfWidth);
    }

    void LookAt(Vector2 position) => _camera.Object.Position = At(position) + ToCamera * EyeDistance;
}
