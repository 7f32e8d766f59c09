using Corvane.World;

namespace Corvane.Farm;

// Puts the land together from what the content build has made.
public sealed partial class TerrainWorldComponent
{
    const string LandModel = "land";

    /// <summary>A little above the sand.</summary>
    const float WaterHeight = .028f;

    /// <summary>Reads what the first view needs, ahead of use.</summary>
    public static Task Preload() => App.Assets.LoadAsync<Model>(LandModel);

    public async Task Build()
    {
        var land = await App.Assets.BuildAsync(LandModel);
        var landscape = await App.Assets.LoadAsync<Landscape>(Landscape.AssetName);
        await Task.WhenAll(landscape.Looks.Select(look => look.Load()));
        land.Find("land/water")?.Destroy();
        Object.AddChild(land);
        Foliage.DressWild(land);
        BuildWater(landscape.water);
        grass = AddVegetation("grass", landscape.grass);
        flowers = AddVegetation("flowers", landscape.flowers);
        trees = AddVegetation("undergrowth", landscape.trees, VegetationShaders.ShadowMaterial);
        perPoint = Object.AddChild(new TerrainPointVegetation { sprites = landscape.pointTypes, DataAsset = landscape.points, meshBlockSize = 20 });
        Object.AddChild(new ObstaclesWorldComponent { obstacles = landscape.obstacleTypes, worldRect = landscape.obstacles.worldRect, rawData = landscape.obstacles.data });
    }

    TerrainVegetation AddVegetation(string name, Landscape.Vegetation plants, Material? shadow = null)
    {
        var vegetation = new TerrainVegetation
        {
            sprites = plants.sprites,
            worldRect = plants.grid.worldRect,
            data = plants.grid.data,
            shadowMaterial = shadow,
            meshBlockSize = 16,
            lockedCityEnabled = true,
        };
        vegetation.Object.Name = name;
        return Object.AddChild(vegetation);
    }

    void BuildWater(Landscape.Waters waters)
    {
        water = Object.AddChild(new SplatManager { size = new(waters.area.width, waters.area.height) });
        for (int i = 0; i < waters.outlines.Length; i++)
        {
            SimpleArea area;
            if (waters.currents[i].Length > 0)
            {
                var way = Object.AddChild(new Bezier3D { points = waters.currents[i] });
                area = new WaterRiverArea { points = waters.outlines[i], direction = Object.AddChild(new WaterDirection { bezier3D = way }) };
            }
            else
                area = new WaterLakeArea { points = waters.outlines[i], centerOfLake = waters.outlines[i].Aggregate((sum, next) => sum + next) / waters.outlines[i].Length };
            area.Object.Add(new MeshRenderer { CastsShadow = false });
            area.Object.Position = new(0, WaterHeight, 0);
            water.Object.AddChild(area);
        }
        states = [CreateState(TerrainType.Default, waters, waters.full), CreateState(TerrainType.ShallowWater, waters, waters.low)];
    }

    TerrainState CreateState(TerrainType type, Landscape.Waters waters, byte[] shores)
    {
        var map = Own(new TextureBuffer(waters.side, waters.side) { coef = new(waters.area.x, waters.area.y, waters.area.width, waters.area.height) });
        for (int i = 0; i < shores.Length; i++)
            map.rawData.AsSpan(4 * i, 4).Fill(shores[i]);
        return new(type, Object.AddChild(new SceneObject(type.ToString())), null, Own(new Material(WaterShaders.River) { Name = type.ToString() }), map);
    }
}
