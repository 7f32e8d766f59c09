namespace Corvane.Gallery;

/// <summary>Shows the complete land with the farm and the town, as on the first day and after several months.</summary>
public sealed class LandPage : Component
{
    /// <summary>The models on the first day, with their positions in farm cells. On the screen, x points to the lower right and y to the lower left.</summary>
    static readonly (string Model, float X, float Y)[] FirstDay =
    [
        ("cityHall", 5, -4.2f), ("orderboard", .7f, -2.4f), ("farmBarn", -2.5f, 3.2f), ("farmHouse1", -4.3f, 7.4f),
        ("port", -18.6f, 9.4f), ("bureauDesk", -14.8f, -10.9f),
        ("lot3", 9.5f, -3.4f), ("lot3", 13.3f, -3), ("lot3", -9.9f, -3.4f), ("lot3", -6.4f, -3), ("lot1", -1, 5.9f), ("ship1", -19.2f, 13.8f),
        ("wheatField3", 2, 6), ("wheatField3", 4, 6), ("wheatField2", 6, 6), ("wheatField2", 2, 8), ("field", 4, 8), ("field", 6, 8),
        ("appleTree", 1, 2), ("bakery", 3.5f, 2.5f),
        ("cowshed", 7.5f, 2.5f), ("cow", 6.6f, 3.2f), ("cow", 7.7f, 3.3f), ("cow", 8.4f, 3), ("feedMill", 11.5f, 2.5f),
        ("ted", -2.8f, 9), ("lisa", 4.6f, 4.5f), ("meylin", 7.6f, -1.4f), ("sam", 1.8f, -1.2f), ("miniCar2", -3.4f, -.1f), ("vespa", 12, -.7f),
    ];

    static readonly (string Model, float X, float Y)[] Town =
    [
        ("cityHall", 5, -4.2f), ("orderboard", 0.7f, -2.4f), ("farmBarn", -2.5f, 3.2f), ("farmHouse3", -4.3f, 7.4f), ("lilyHouse3", 9.5f, -3.4f),
        ("rayHouse4", 13.3f, -3), ("kettleCafe3", -9.9f, -3.4f), ("market", -6.4f, -3), ("garbageTruck", -10.4f, 2.2f), ("doghouse", -1, 5.9f),
        ("port", -18.6f, 9.4f), ("harbourSchool3", -15.1f, 3), ("victoriaHouse3", -19, 3.2f), ("ericHouse3", -22.8f, 3), ("academy", -33.6f, 3),
        ("hydroplanePier", -25.6f, 9.9f), ("seagullTeaRoom3", -26.6f, 3.3f), ("bureauDesk", -14.8f, -10.9f), ("bureau", -18, -12.2f),
        ("williamHouse3", -15.5f, -3.2f), ("avaniHouse3", -19.2f, -3.5f), ("jeffHouse3", -22.9f, -3), ("shadowTheatre3", -25.7f, -12.6f),
        ("observatory3", 7.4f, -20), ("ivyHouse3", 4.9f, -11.4f), ("oceanHouse3", 8.7f, -11.2f), ("winterGarden3", -6.4f, -12), ("loveCitySign", -7.4f, 2.1f),
        ("squareFountain", -2.1f, -3.6f), ("harbourAnchor", -14.6f, 8.1f), ("loomMonument", -21.8f, -11.2f), ("starTelescope", 11.6f, -19.2f),
        ("paperBoats", -22.7f, 8.7f), ("flowerCart", -27.2f, -2), ("songClock", -25.6f, -2.2f), ("kiteTree", 2.6f, -19), ("glassWhale", -29, 8.6f),
        ("moonBridge", 12.5f, -11.7f), ("newsBoard", -4.2f, -2),
    ];

    static readonly (string Model, float X, float Y)[] Farm =
    [
        ("wheatField3", 2, 6), ("cornField3", 4, 6), ("carrotField3", 6, 6), ("strawberryField3", 2, 8), ("pumpkinField3", 4, 8), ("cabbageField3", 6, 8),
        ("appleTree", 1, 2), ("bakery", 3.5f, 2.5f),
        ("cowshed", 7.5f, 2.5f), ("cow", 6.6f, 3.2f), ("cow", 7.7f, 3.3f), ("cow", 8.4f, 3), ("feedMill", 11.5f, 2.5f),
        ("sunflowerField3", 9, 6), ("lavenderField3", 11, 6), ("tomatoField3", 9, 8), ("cottonField3", 11, 8), ("milkFactory", 14, 7),
        ("sugarFactory", 19, 3), ("jamKitchen", 23, 3), ("loomHouse", 19, 7), ("cherryTree", 22.5f, 7), ("lemonTree", 24, 7),
        ("chickenCoop", 9.6f, 11), ("hen", 8.9f, 11.9f), ("henBrown", 9.7f, 12), ("hen", 10.3f, 11.7f),
        ("pigFarm", 13.6f, 11), ("pig", 13, 11.8f), ("pig", 14, 12),
        ("lamaFarm", 19, 11), ("lama", 18.5f, 11.9f), ("lamaBrown", 19.6f, 11.9f), ("apiary", 23, 11), ("duckPond", 9.8f, 15),
        ("starGazebo", 13.5f, 15), ("flowerBed", 18.5f, 15),
        ("oldWell", 21, 15), ("picnicTable", 23.3f, 15), ("lanternPost", 15.5f, 13), ("berryArch", 16.5f, 16),
        ("ted", -2.8f, 9), ("lisa", 4.6f, 4.5f), ("meylin", 7.6f, -1.4f), ("sam", 1.8f, -1.2f),
        ("lily", -2.5f, -5), ("professor", 5, -18), ("eric", -17, 11.5f),
        ("ship1", -19.2f, 13.8f), ("hydroplane1", -24.4f, 12.4f),
        ("schoolBus", -8, -.1f), ("miniCar2", 3, -.1f), ("miniCar1", -12.6f, 3), ("milkVan1", -20, .3f), ("vespa", 12, -.7f),
    ];

    static readonly Vector3 ToCamera = Vector3.Normalize(new(1, .82f, -1));

    LandPage(float x, float y, float height) => Children = [CreateCamera(x, y, height)];

    [Template("Gallery/Land/First day")]
    public static Task<LandPage> Start() => Build(new(4, 5, 11), FirstDay);

    [Template("Gallery/Land/Farm")]
    public static Task<LandPage> GrownFarm() => Build(new(12.5f, 8, 17.5f), [.. Town, .. Farm]);

    [Template("Gallery/Land/Town")]
    public static Task<LandPage> GrownTown() => Build(new(-8, -3, 26.5f), [.. Town, .. Farm]);

    /// <summary>Creates a row of buttons in the top right corner.</summary>
    internal static Canvas CreateButtons(params (string Text, Action Clicked)[] buttons) => new()
    {
        ReferenceSize = new(1920, 1080),
        Children =
        [
            new Panel
            {
                With = [new Row { Gap = 16 }],
                Rect = { Anchor = Anchor.TopRight, Position = new(-30, -30) },
                Children = [.. buttons.Select(button => new BlockButton(Tone.Milk, button.Text) { Clicked = button.Clicked, Rect = { Size = new(220, 72) } })],
            },
        ],
    };

    /// <summary>Creates a camera that looks at a point of the ground from the same direction as the game's camera.</summary>
    /// <param name="x">The point's position along x, in farm cells.</param>
    /// <param name="y">The point's position along y, in farm cells.</param>
    /// <param name="height">The height of the visible area, in world units.</param>
    internal static Camera CreateCamera(float x, float y, float height) => new()
    {
        Background = Color.Hex(0x4CBFDC),
        Orthographic = true,
        Size = height / 2,
        Near = 20,
        Far = 200,
        Object = { Position = new Vector3(x, 0, -y) + ToCamera * 90, Rotation = Rotation.Look(-ToCamera) },
    };

    internal static Material CreateWater()
    {
        var water = new Material(Shader.Water);
        water.SetKeyword("FOAM", true);
        return water;
    }

    static async Task<LandPage> Build(LandPage page, (string Model, float X, float Y)[] placements)
    {
        var land = await App.Assets.BuildAsync("land");
        land.Find("land/water")!.Get<MeshRenderer>()!.Material = page.Own(CreateWater());
        page.Object.AddChild(land);
        page.Object.AddChild(await GameSceneStreets.Build());
        // The models are built at the same time. One after the other, each would take a frame.
        var models = await Task.WhenAll(placements.Select(placed => AnimatedModels.Build(placed.Model)));
        foreach (var (model, (_, x, y)) in models.Zip(placements))
        {
            model.Position = new(x, 0, -y);
            // Vehicles have about the same size as in the game, where two of them fit side by side on a street.
            if (model.Name.StartsWith("miniCar") || model.Name.StartsWith("milkVan") || model.Name is "schoolBus" or "vespa")
                model.Scale = new(.68f);
            page.Object.AddChild(model);
            AnimatedModels.StartMovement(model, page.Object.Children.Count);
        }
        return page;
    }
}
