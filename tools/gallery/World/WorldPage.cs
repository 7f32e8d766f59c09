namespace Corvane.Gallery;

/// <summary>Shows a farm and a part of a town by the sea, as a sample of the game's look. A benchmark measures how long a frame of this page takes.</summary>
public sealed class WorldPage : Component
{
    /// <summary>The length of a farm cell on this page. In a model it is 1, so all models are scaled by this factor.</summary>
    const float Cell = 1.65f;

    static readonly Vector3 Target = new(2.6f, 0, -2.1f), ToCamera = Vector3.Normalize(new(.62f, .80f, -1));

    public WorldPage()
    {
        Camera = new Camera
        {
            Background = Color.Hex(0x4CBFDC),
            FieldOfView = 16.6f,
            // The near and the far plane must be close to the scene. Otherwise roads and grass would flicker, and shadows would have stripes.
            Near = 20,
            Far = 120,
            Object = { Position = Target + ToCamera * 60, Rotation = Rotation.Look(-ToCamera) },
        };
        Children = [Camera];
    }

    public Camera Camera { get; }

    [Template("Gallery/World")]
    public static async Task<WorldPage> Build()
    {
        var page = new WorldPage();
        var sea = page.Own(new Material(Shader.Water));
        sea.SetKeyword("FOAM", true);
        page.Add(Land.Meadow());
        page.Add(Land.Roads());
        page.Add(Land.Sea()).Material = sea;
        // The models are built at the same time. One after the other, each would take a frame.
        var models = await Task.WhenAll(WorldPlan.Places.Select(placed => AnimatedModels.Build(placed.Model)));
        foreach (var (model, placed) in models.Zip(WorldPlan.Places))
            page.Add(model, placed);
        return page;
    }

    MeshRenderer Add(Mesh ground) => Object.AddChild(new MeshRenderer { Mesh = Own(ground), CastsShadow = false });

    void Add(SceneObject model, PlacedModel placed)
    {
        model.Position = new(placed.X, placed.Height, placed.Z);
        model.Angles = new(0, placed.Turn, 0);
        model.Scale = new(Cell * placed.Size);
        if (placed.Walks)
        {
            var size = model.Add(new RenderGroup()).Bounds.Size;
            model.AddChild(new ContactShadow { Size = new(size.X, size.Z) });
        }
        Object.AddChild(model);
        AnimatedModels.StartMovement(model, Object.Children.Count);
    }
}
