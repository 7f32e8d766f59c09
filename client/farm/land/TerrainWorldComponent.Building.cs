using Corvane.World;

namespace Corvane.Farm;

// Builds the terrain from the files of the content build: the model of the ground, and the landscape with its water, cliffs and plants.
public sealed partial class TerrainWorldComponent
{
    const string LandModel = "land";

    /// <summary>Loads the model of the land in advance, while the game starts.</summary>
    public static Task Preload() => App.Assets.LoadAsync<Model>(LandModel);

    /// <summary>Adds all parts of the terrain. <see cref="RefreshMeshes"/> then generates their meshes, and <see cref="SetState"/> fills the rivers.</summary>
    public async Task Build()
    {
        var land = await App.Assets.BuildAsync(LandModel);
        var landscape = await App.Assets.LoadAsync<Landscape>(Landscape.AssetName);
        await Task.WhenAll(landscape.Looks.Select(look => look.Load()));
        // The water of the model can't change its level. That of the landscape replaces it.
        land.Find("land/water")?.Destroy();
        Object.AddChild(land);
        Foliage.PrepareWildPlants(land);
        await AddWater(landscape.water, land);
        AddCliffs(landscape.cliffs);
        AddPlants(landscape);
        wildlife = Object.AddChild(await Wildlife.Create(LandData.Instance));
        var map = landscape.obstacles;
        Object.AddChild(new ObstaclesWorldComponent { obstacles = landscape.obstacleTypes, worldRect = map.worldRect, rawData = map.data });
    }

    void AddCliffs(Landscape.Cliff[] cliffs)
    {
        // The distance between the points along a cliff's edge, in world units. The wall and the meadow on top must have the same points.
        const float step = .8f;
        var walls = new TerrainCliffGenerator { stoneStep = step, segments = 2, bumpCoef = .7f };
        foreach (var cliff in cliffs)
        {
            walls.polygons.Add(CreateWall(cliff));
            var meadow = new MeadowArea { points = cliff.outline, step = step, Object = { Position = new(0, cliff.height, 0) } };
            meadow.Object.Add(new MeshRenderer { Material = CliffShaders.MeadowMaterial, CastsShadow = false });
            Object.AddChild(meadow);
        }
        Object.AddChild(walls);
    }

    static TerrainCliffGenerator.TerrainPolygon CreateWall(Landscape.Cliff cliff) => new()
    {
        material = CliffShaders.StoneMaterial,
        // The foot of the wall is half a unit below the ground.
        height = cliff.height + .5f,
        // Each corner of the outline has three points: the corner itself, between two control points.
        segments = [.. cliff.outline.Chunk(3).Select((corner, i) => new TerrainCliffGenerator.TerrainPolygonSegment
        {
            tangentRight = corner[0],
            point = corner[1],
            tangentLeft = corner[2],
            size = .45f,
            // The wall bulges at its corners, strongly and slightly in turn, but not at the first one, where its two ends must meet.
            bump = i == 0 ? 0 : i % 2 == 0 ? 1 : .3f,
        })],
    };

    void AddPlants(Landscape landscape)
    {
        grass = Object.AddChild(landscape.grass.CreateComponent("grass", isInTown: true));
        flowers = Object.AddChild(landscape.flowers.CreateComponent("flowers", isInTown: true));
        trees = Object.AddChild(landscape.trees.CreateComponent("undergrowth", VegetationShaders.ShadowMaterial, isInTown: true));
        perPoint = Object.AddChild(new TerrainPointVegetation { sprites = landscape.pointTypes, DataAsset = landscape.points, meshBlockSize = 20 });
    }
}
