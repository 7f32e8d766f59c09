namespace Corvane.Gallery;

/// <summary>The whole land with a young farm and town on it, as a player sees it on the first day.</summary>
public sealed class LandPage : Component
{
    /// <summary>In cells of the farm: x runs to the lower right of the screen, y to the lower left.</summary>
    static readonly (string Model, float X, float Y)[] Places =
    [
        ("cityHall", 5, -4.2f), ("orderboard", .7f, -2.4f), ("farmBarn", -2.5f, 3.2f), ("farmHouse1", -4.3f, 7.4f), ("port", -18.6f, 9.4f), ("bureauDesk", -14.8f, -10.9f),
        ("lot3", 9.5f, -3.4f), ("lot3", 13.3f, -3), ("lot3", -9.9f, -3.4f), ("lot3", -6.4f, -3), ("lot1", -1, 5.9f), ("ship1", -19.2f, 13.8f),
        ("wheatField3", 2, 6), ("wheatField3", 4, 6), ("wheatField2", 6, 6), ("wheatField2", 2, 8), ("field", 4, 8), ("field", 6, 8),
        ("appleTree", 1, 2), ("bakery", 3.5f, 2.5f), ("cowshed", 7.5f, 2.5f), ("cow", 6.6f, 3.2f), ("cow", 7.7f, 3.3f), ("cow", 8.4f, 3), ("feedMill", 11.5f, 2.5f),
        ("ted", -2.8f, 9), ("lisa", 4.6f, 4.5f), ("meylin", 7.6f, -1.4f), ("sam", 1.8f, -1.2f), ("miniCar2", -3.4f, -.1f), ("vespa", 12, -.7f),
    ];

    static readonly Vector3 ToCamera = Vector3.Normalize(new(1, .82f, -1));

    LandPage(float x, float y, float height)
    {
        var target = new Vector3(x, 0, -y);
        Children =
        [
            new Camera
            {
                Background = Color.Hex(0x4CBFDC), Orthographic = true, Size = height / 2, Near = 20, Far = 200,
                Object = { Position = target + ToCamera * 90, Rotation = Rotation.Look(-ToCamera) },
            },
        ];
    }

    [Template("Gallery/Land/First day")]
    public static Task<LandPage> Start() => Build(new(4, 5, 11));

    [Template("Gallery/Land/From far")]
    public static Task<LandPage> Far() => Build(new(-4, -1, 26));

    static async Task<LandPage> Build(LandPage page)
    {
        var land = await App.Assets.BuildAsync("land");
        var water = page.Own(new Material(Shader.Water));
        water.SetKeyword("FOAM", true);
        land.Find("land/water")!.Get<MeshRenderer>()!.Material = water;
        page.Object.AddChild(land);
        foreach (var (name, x, y) in Places)
        {
            var model = await App.Assets.BuildAsync(name);
            model.Position = new(x, 0, -y);
            page.Object.AddChild(model);
        }
        return page;
    }
}
