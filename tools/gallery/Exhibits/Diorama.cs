namespace Corvane.Gallery;

/// <summary>A small scene on a page. It has its own camera, which shows nothing else.</summary>
sealed class Diorama : UIComponent, IUpdate, IPointerClick
{
    const float Height = 250;

    readonly Scene _scene = App.Scenes.Create("Diorama");
    readonly Picture _picture = new() { TakesPointers = false };
    RenderTarget? _target;

    /// <param name="height">The height of the visible part of the scene, in world units.</param>
    /// <param name="middle">The height above the ground at the centre of the picture, in world units.</param>
    public Diorama(float height = 5, float middle = .8f)
    {
        Camera = LandPage.CreateCamera(0, 0, height);
        Camera.Object.Position += new Vector3(0, middle, 0);
        Camera.OnlyScene = _scene;
        // The camera stays disabled until it has a texture to draw to. Otherwise it would draw over the whole window.
        Camera.Enabled = false;
        Rect.PreferredHeight = Height;
        _picture.Rect.Anchor = Anchor.Fill;
        _picture.Rect.Margins = 0;
        With = [new ShapeImage { Shape = new PlateShape(Palette.White, 16) }, new Mask()];
        Children = [_picture];
        _scene.Add(Camera);
        _scene.Add(Land);
        Land.AddChild(new MeshRenderer { Mesh = Own(Meadow()), CastsShadow = false });
    }

    public Camera Camera { get; }

    /// <summary>The ground and everything on it.</summary>
    public SceneObject Land { get; } = new("land");

    /// <summary>The rotation with which a flat picture faces the camera.</summary>
    public Quaternion ToCamera => Camera.Object.Rotation;

    public T Add<T>(T thing) where T : Component => _scene.Add(thing);

    /// <summary>Called when an object with a collider is clicked.</summary>
    public Action<SceneObject>? Clicked { get; set; }

    /// <summary>Places a model on the ground.</summary>
    /// <param name="turn">The rotation about the vertical axis, in degrees.</param>
    /// <param name="isAlive">Whether the model plays its usual movement, see <see cref="AnimatedModels"/>.</param>
    public async Task<SceneObject> PlaceModel(string model, float x = 0, float z = 0, float turn = 0, float size = 1, bool isAlive = true)
    {
        var thing = await AnimatedModels.Build(model);
        (thing.Position, thing.Angles, thing.Scale) = (new(x, 0, z), new(0, turn, 0), new(size));
        Land.AddChild(thing);
        if (isAlive)
            AnimatedModels.StartMovement(thing, Land.Children.Count);
        return thing;
    }

    /// <summary>Adapts the resolution to the size on the page, and turns the camera off while the picture is scrolled out of view.</summary>
    void IUpdate.Update()
    {
        Camera.Enabled = _target != null && Rect.ScreenAt(0, 0).Y < App.Window.Size.Y && Rect.ScreenAt(0, 1).Y > 0;
        var size = Rect.Local.Size * (Canvas?.ScaleFactor ?? 1);
        var (width, height) = ((int)size.X, (int)size.Y);
        if (width <= 0 || height <= 0 || (_target?.Width, _target?.Height) == (width, height))
            return;
        _target?.Dispose();
        _target = new(width, height);
        _picture.Texture = Camera.Target = _target;
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (Clicked != null && Rect.FromScreen(e.Position, out var point)
            && App.Picking.Raycast(Camera.ViewToRay((point - Rect.Local.Min) / Rect.Local.Size), out var hit) && hit.Collider.Object.Scene == _scene)
            Clicked(hit.Collider.Object);
    }

    protected override void OnDestroy()
    {
        _scene.UnloadAsync().Forget();
        _target?.Dispose();
    }

    static Mesh Meadow()
    {
        const int Reach = 14;
        var land = new LandBuilder();
        for (int x = -Reach; x < Reach; x += 2)
            for (int z = -Reach; z < Reach; z += 2)
                land.Add(Color.Hex((x + z) / 2 % 2 == 0 ? 0x79AF46 : 0x7FB44B), new(x, 0, z), new(x, 0, z + 2), new(x + 2, 0, z + 2), new(x + 2, 0, z));
        return land.Build("Meadow");
    }
}
