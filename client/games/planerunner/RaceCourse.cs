using Corvane.Kit;

namespace Corvane.Games;

/// <summary>The river over which races are flown, with its banks and all who watch, and the camera that flies along.</summary>
/// <remarks>Places on it are told in units of screens: x along the river from where the race began, y up from the middle lane.</remarks>
public sealed class RaceCourse : Component
{
    /// <summary>Units to a cell of the land.</summary>
    public const float Unit = 540 / (Cells / 2);

    /// <summary>Cells over the water at which planes fly.</summary>
    public const float Air = 1.2f;

    /// <summary>Height of the picture, in cells, and how far the plane is left of its middle, and the middle lane below it.</summary>
    public const float Ahead = 160;
    const float Cells = 11, Below = 16;

    /// <summary>With this turn, models look at the player.</summary>
    public static readonly Quaternion Front = Rotation.FromDegrees(0, -45, 0);

    const float EyeDistance = 90;

    /// <summary>So far from the farm that its cameras don't see the river, which is there before the player looks at it.</summary>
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
    readonly List<SceneObject> _corks = [];
    readonly SceneObject _guests = new("Guests");
    readonly Vector3 _right, _up;

    public RaceCourse()
    {
        var eye = _camera.Object;
        (_right, _up, Forward) = (eye.Right, eye.Up, eye.Forward);
        Object.Position = Away;
        Children = [_camera];
        Object.AddChild(_guests);
    }

    /// <summary>The way in which the player looks at it.</summary>
    public Vector3 Forward { get; }

    /// <summary>Where the plane is.</summary>
    public float Way
    {
        get;
        set
        {
            field = value;
            _camera.Object.Position = At(new(value + Ahead, Below)) + ToCamera * EyeDistance;
            foreach (var scenery in _scenery)
                scenery.MoveTo(value + Ahead, HalfWidth);
        }
    }

    /// <summary>From the plane to the right edge of the screen.</summary>
    public float Sight => Ahead + HalfWidth;

    /// <summary>From the plane to the left edge of the screen.</summary>
    public float Behind => HalfWidth - Ahead;

    static float HalfWidth => KitCanvas.Width / 2;

    /// <summary>The ground, or a point over it, that is seen there.</summary>
    /// <param name="place">On the course.</param>
    /// <param name="height">Over the water, in cells.</param>
    public Vector3 At(Vector2 place, float height = 0)
    {
        var point = (_right * place.X + _up * place.Y) / Unit;
        return point + Forward * ((height - point.Y) / Forward.Y);
    }

    /// <summary>The point of the window where it is seen.</summary>
    public Vector2 ToScreen(Vector2 place) => _camera.WorldToScreen(Object.ToWorld(At(place))).AsVector2();

    /// <summary>Where the race ends, and they wait.</summary>
    public float GuestsPlace { set => _guests.Position = At(new(value, 0)); }

    public async Task AddGuests()
    {
        (string Model, float X, float Y, float Size, float Turn)[] guests =
        [
            ("ray", -190, -374, 2.4f, -60), ("sam", -400, -454, 2.6f, -66), ("lisa", -650, -404, 2.6f, -60),
            ("zazoza", 490, -454, 2.1f, -10), ("ocean", 700, -454, 2.9f, -20), ("lily", 960, -404, 2.6f, -20),
        ];
        var models = await Task.WhenAll(guests.Select(guest => App.Assets.BuildAsync(guest.Model)));
        foreach (var (guest, model) in guests.Zip(models))
        {
            if (IsDestroyed)
                return;
            (model.Scale, model.Rotation) = (new(guest.Size), Rotation.FromDegrees(0, guest.Turn, 0));
            _guests.AddChild(model);
            model.Position = At(new(guest.X, guest.Y));
            var source = App.Assets.Get<Model>(guest.Model);
            // A cat doesn't show it.
            var joy = source.Clip("joy") ?? source.Clip("idle")!;
            model.Add(new ClipPlayer()).Add(joy).Time = joy.Seconds * (guest.X * .37f % 1);
        }
    }

    /// <summary>The corks between the lanes go under.</summary>
    public void HideLanes() => this.Animate(0, -1, .5f, height =>
    {
        foreach (var row in _corks)
            row.Position = new(0, height, 0);
    }, Ease.InQuad);

    /// <summary>From now on the player looks at it.</summary>
    public void Show() => _camera.Enabled = true;

    /// <summary>Takes a photo.</summary>
    /// <param name="place">In its middle.</param>
    /// <param name="size">Half its height, in cells.</param>
    /// <param name="width">In pixels.</param>
    /// <param name="height">In pixels.</param>
    public RenderTarget Take(Vector2 place, float size, int width, int height)
    {
        var photo = new RenderTarget(width, height);
        var (usual, usualSize) = (_camera.Object.Position, _camera.Size);
        (_camera.Object.Position, _camera.Size) = (At(place) + ToCamera * EyeDistance, size);
        _camera.Render(photo);
        (_camera.Object.Position, _camera.Size) = (usual, usualSize);
        return photo;
    }

    /// <summary>Draws all of it once. What is seen for the first time takes a moment, which would be felt in the middle of a race.</summary>
    public void DrawAhead()
    {
        for (float x = Way; x < Way + RaceScenery.Longest; x += 1600)
            Take(new(x, Below), Cells / 2, 320, 180).Dispose();
    }

    /// <summary>For something flat that runs along that way and looks at the player.</summary>
    public Quaternion Facing(Vector3 way)
    {
        Vector3 x = Vector3.Normalize(way), y = Vector3.Cross(Forward, x);
        return Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, Forward.X, Forward.Y, Forward.Z, 0, 0, 0, 0, 1));
    }

    /// <summary>Puts something on the course.</summary>
    public void Add(SceneObject thing, Vector2 place, float height = 0)
    {
        Object.AddChild(thing);
        thing.Position = At(place, height);
    }

    /// <summary>Loads the river with its banks.</summary>
    public async Task Build()
    {
        var water = Own(new Material(Shader.Water));
        water.SetKeyword("FOAM", true);
        foreach (var layer in Quality.IsShadow ? RaceScenery.Layers : [.. RaceScenery.Layers, RaceScenery.Streaks])
        {
            var things = await Task.WhenAll(layer.Things.Select(thing => App.Assets.BuildAsync(thing.Model)));
            if (IsDestroyed)
                return;
            foreach (var (model, thing) in things.Zip(layer.Things))
            {
                model.Find($"{thing.Model}/water")?.Get<MeshRenderer>()?.Material = water;
                if (model.Find($"{thing.Model}/corks") is { } corks)
                    _corks.Add(corks);
                model.Rotation = Rotation.FromDegrees(0, thing.Turn, 0);
                model.Scale = new(thing.Size);
                Add(model, new(thing.X, thing.Y));
                if (thing.Movement is { } movement && App.Assets.Get<Model>(thing.Model).Clip(movement) is { } clip)
                    model.Add(new ClipPlayer()).Add(clip).Time = clip.Seconds * (thing.X * .37f % 1);
            }
            _scenery.Add(new(this, layer, things));
        }
        Way = 0;
    }

    protected override void OnEnable()
    {
        _camera.OnlyScene = Object.Scene;
        OwnWhileEnabled(App.Window.Resized.Follow(Fit));
        Fit();
    }

    /// <summary>The river is as high as the screens over it.</summary>
    void Fit()
    {
        _camera.Size = HalfWidth / (App.Window.Size.X / App.Window.Size.Y) / Unit;
        Way = Way;
    }
}
