/*
 * Builds a sample world and puts it under one component together with a camera, a rain effect and
 * a row of buttons. The static templates differ in the place of the camera and the first state of
 * the river. They go through Create, which starts the game, builds the terrain and only then calls
 * the private constructor. Afterwards the buttons change the same terrain and rain objects.
 */
namespace Corvane.Gallery;

/// <summary>Shows the natural land without buildings: its rivers, plants and animals. Buttons change the water level and the weather.</summary>
public sealed class TerrainPage : Component
{
    readonly TerrainWorldComponent _terrain;
    readonly RainEffect _rain;

    TerrainPage(TerrainWorldComponent terrain, Camera camera)
    {
        _terrain = terrain;
        _rain = new() { Camera = camera };
        Children =
        [
            camera, terrain, _rain,
            LandPage.CreateButtons(
                ("River", () => ShowRiver(isLow: false)),
                ("Low river", () => ShowRiver(isLow: true)),
                ("Rain", () => _rain.Active = !_rain.Active)),
        ];
    }

    [Template("Gallery/Land/River")]
    public static Task<TerrainPage> Full() => Create(1, 15, 14, TerrainType.Default);

    [Template("Gallery/Land/Low river")]
    public static Task<TerrainPage> Low() => Create(1, 15, 14, TerrainType.ShallowWater);

    [Template("Gallery/Land/Wildlife")]
    public static Task<TerrainPage> Close() => Create(12, 13.4f, 5.5f, TerrainType.Default);

    /// <summary>Shows the widest view that players can have.</summary>
    [Template("Gallery/Land/From far away")]
    public static Task<TerrainPage> Far() => Create(4, 10, 18, TerrainType.Default);

    public void ShowRiver(bool isLow) => _terrain.SetState(isLow ? TerrainType.ShallowWater : TerrainType.Default);

    /// <summary>
    /// A constructor cannot await, so the slow work happens here: the page comes into being only
    /// after the game has started and the terrain is built.
    /// </summary>
    static async Task<TerrainPage> Create(float x, float y, float height, TerrainType state)
    {
        await SampleGame.StartAsync();
        var terrain = new TerrainWorldComponent();
        await terrain.Build();
        terrain.RefreshMeshes();
        terrain.SetState(state);
        return new(terrain, LandPage.CreateCamera(x, y, height));
    }
}
