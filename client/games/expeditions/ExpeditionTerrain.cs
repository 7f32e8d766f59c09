using Corvane.Farm;
using Corvane.World;

namespace Corvane.Games;

/// <summary>The terrain of an expedition: ground, water, cliffs and plants. The content build creates and names its parts, from a map of letters.</summary>
/// <remarks>A square of the map is one world unit wide, and the first square begins at the origin. <see cref="FieldSpace"/> describes the directions.</remarks>
public sealed class ExpeditionTerrain : Component
{
    /// <summary>The side length of the blocks in which plants are drawn, in squares. The map has few plants, so the blocks can be large.</summary>
    const int Block = 32;

    /// <summary>The height of the highest cliff or tree in each square, in world units.</summary>
    readonly Dictionary<Vector2Int, float> _heights = [];

    ExpeditionTerrain(SceneObject land, Landscape landscape)
    {
        var area = landscape.water.area;
        // The second coordinate of the area follows the world's z axis, which has the opposite direction of the map's y axis.
        Reach = new(area.x, -area.yMax, area.width, area.height);
        Foliage.PrepareWildPlants(land);
        foreach (var part in land.AllBelow<MeshRenderer>())
            if (part.Object.Name is "cliffs" or "woods" or "tree")
                Measure(part);
            else if (part.Object.Name is "ground" or "water")
                part.CastsShadow = false;
        AddWater(land, landscape.water);
        Object.AddChild(land);
        AddPlants(landscape);
    }

    /// <summary>The land that the camera can show, in world units. It extends beyond the map.</summary>
    public RectF Reach { get; }

    /// <summary>Loads the assets of a map and creates its terrain.</summary>
    public static async Task<ExpeditionTerrain> Create(string name)
    {
        var landscape = await App.Assets.LoadAsync<Landscape>(name + "scape");
        await Task.WhenAll(landscape.Looks.Select(look => look.Load()));
        return new(await App.Assets.BuildAsync(name), landscape);
    }

    /// <summary>Returns the height of the highest cliff or tree in an area, in world units.</summary>
    /// <param name="squares">The area, in squares of the map.</param>
    public float GetHeight(RectF squares)
    {
        float height = 0;
        for (int x = (int)MathF.Floor(squares.X); x < squares.Right; x++)
            for (int y = (int)MathF.Floor(squares.Y); y < squares.Top; y++)
                height = MathF.Max(height, _heights.GetValueOrDefault(new(x, y)));
        return height;
    }

    /// <summary>Updates the maximum height of each square that contains a vertex of the part's mesh. Ignores the part's rotation and scale.</summary>
    void Measure(MeshRenderer part)
    {
        foreach (var point in part.Mesh!.Positions)
        {
            var position = part.Object.WorldPosition + point;
            var square = MathUtils.Round(FieldSpace.FromWorld(position), MathUtils.RoundType.Floor);
            _heights[square] = MathF.Max(_heights.GetValueOrDefault(square), position.Y);
        }
    }

    /// <summary>Moves the meshes of the water below a <see cref="SplatManager"/>, which draws everything there as water.</summary>
    void AddWater(SceneObject land, Landscape.Waters waters)
    {
        var river = Object.AddChild(new SplatManager { size = new(waters.area.width, waters.area.height) });
        foreach (var part in land.AllBelow<MeshRenderer>().ToArray())
            if (part.Object.Name == "water")
                river.Object.AddChild(part.Object);
        river.ChangeMaterial(Own(new Material(WaterShaders.River) { Name = "Expedition" }), Own(waters.CreateMap(waters.full, [])));
    }

    void AddPlants(Landscape landscape)
    {
        TerrainSprites[] plants =
        [
            landscape.grass.CreateComponent("grass", block: Block),
            landscape.flowers.CreateComponent("flowers", block: Block),
            landscape.trees.CreateComponent("undergrowth", VegetationShaders.ShadowMaterial, block: Block),
            new TerrainPointVegetation { sprites = landscape.pointTypes, DataAsset = landscape.points, meshBlockSize = Block },
        ];
        foreach (var kind in plants)
            Object.AddChild(kind).Refresh();
    }
}
