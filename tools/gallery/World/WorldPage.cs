namespace Corvane.Gallery;

/// <summary>A farm and a piece of town by the sea, out of the game's models: how the world should look, and what a frame of it costs.</summary>
public sealed class WorldPage : Component
{
    /// <summary>Models are one unit to a cell; this page counts in smaller ones.</summary>
    const float Cell = 1.65f;

    static readonly Vector3 Target = new(2.6f, 0, -2.1f), ToCamera = Vector3.Normalize(new(.62f, .80f, -1));

    public WorldPage()
    {
        Camera = new Camera
        {
            Background = Color.Hex(0x4CBFDC),
            FieldOfView = 16.6f,
            // Close to the scene: else roads and grass flicker, and shadows are striped.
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
        // All at once: one after the other, each would take a frame.
        var models = await Task.WhenAll(WorldPlan.Places.Select(place => Life.Build(place.Model)));
        foreach (var (model, place) in models.Zip(WorldPlan.Places))
            page.Add(model, place);
        return page;
    }

    MeshRenderer Add(Mesh ground) => Object.AddChild(new MeshRenderer { Mesh = Own(ground), CastsShadow = false });

    void Add(SceneObject model, Place place)
    {
        model.Position = new(place.X, place.Height, place.Z);
        model.Angles = new(0, place.Turn, 0);
        model.Scale = new(Cell * place.Size);
        if (place.Walks)
        {
            var size = model.Add(new RenderGroup()).Bounds.Size;
            model.AddChild(new ContactShadow { Size = new(size.X, size.Z) });
        }
        Object.AddChild(model);
        Life.Begin(model, Object.Children.Count);
    }
}
