using Corvane.World;

namespace Corvane.Farm;

// Builds the terrain from the files of the content build: the model of the ground, and the landscape with its water, cliffs and plants.
public sealed partial class TerrainWorldComponent
{
    const string LandModel = "land";

    /// <summary>The height of the water's surface, in world units. It is slightly above the sand.</summary>
    const float WaterHeight = .028f;

    /// <summary>Loads the model of the land in advance, while the game starts.</summary>
    public static Task Preload() => App.Assets.LoadAsync<Model>(LandModel);

    /// <summary>Adds all parts of the terrain. <see cref="RefreshMeshes"/> then generates their meshes, and <see cref="SetState"/> fills the rivers.</summary>
    public async Task Build()
    {
        var land = await App.Assets.BuildAsync(LandModel);
        var landscape = await App.Assets.LoadAsync<Landscape>(Landscape.AssetName);
        await Task.WhenAll(landscape.Looks.Select(look => look.Load()));
        // The water of the model can't change its level. BuildWater replaces it.
        land.Find("land/water")?.Destroy();
        Object.AddChild(land);
        Foliage.PrepareWildPlants(land);
        await BuildWater(landscape.water, land);
        BuildCliffs(landscape.cliffs);
        AddPlants(landscape);
        wildlife = Object.AddChild(await Wildlife.Create(LandData.Instance));
        Object.AddChild(new ObstaclesWorldComponent
        {
            obstacles = landscape.obstacleTypes,
            worldRect = landscape.obstacles.worldRect,
            rawData = landscape.obstacles.data
        });
    }

    /// <summary>Creates the rivers and lakes, and a state of the terrain for each water level, with the objects that are visible only then.</summary>
    async Task BuildWater(Landscape.Waters waters, SceneObject land)
    {
        water = Object.AddChild(new SplatManager { size = new(waters.area.width, waters.area.height) });
        foreach (var (outline, current) in waters.outlines.Zip(waters.currents))
        {
            var area = CreateWaterArea(outline, current);
            area.Object.Add(new MeshRenderer { CastsShadow = false });
            area.Object.Position = new(0, WaterHeight, 0);
            water.Object.AddChild(area);
        }
        var usual = CreateState(TerrainType.Default, waters.CreateMap(waters.full, []));
        var low = CreateState(TerrainType.ShallowWater, waters.CreateMap(waters.low, waters.puddles));
        states = [usual, low];
        // The boats are no part of the land afterwards, so the water doesn't reflect them.
        MoveBoats(land, usual.container!, low.container!);
        Reflect(land);
        await AddRiverBed(low.container!);
    }

    /// <param name="current">The curve along which a river flows. Empty for a lake.</param>
    SimpleArea CreateWaterArea(Vector3[] outline, Vector3[] current)
    {
        if (current.Length == 0)
            return new WaterLakeArea { points = outline, centerOfLake = outline.Aggregate((sum, next) => sum + next) / outline.Length };
        var curve = Object.AddChild(new Bezier3D { points = current });
        return new WaterRiverArea { points = outline, direction = Object.AddChild(new WaterDirection { bezier3D = curve }) };
    }

    TerrainState CreateState(TerrainType type, TextureBuffer map) =>
        new(type, Object.AddChild(new SceneObject(type.ToString())), null, Own(new Material(WaterShaders.River) { Name = type.ToString() }), Own(map));

    /// <summary>Makes the boats visible only at the usual water level, and adds stranded copies of them for low water.</summary>
    static void MoveBoats(SceneObject land, SceneObject usual, SceneObject low)
    {
        foreach (var boat in land.AllBelow<MeshRenderer>().ToArray().Where(renderer => renderer.Object.Name == "boat"))
        {
            var stranded = low.AddChild(new MeshRenderer { Mesh = boat.Mesh, FarMesh = boat.FarMesh }).Object;
            stranded.Position = boat.Object.Position with { Y = .05f };
            // Each boat lies a little askew, and in another direction.
            stranded.Angles = new(4, boat.Object.Position.X * 40, 14);
            usual.AddChild(boat.Object);
            boat.Object.Add(new Afloat());
        }
    }

    /// <summary>Makes the water reflect the objects on its shores, except for flat ones.</summary>
    void Reflect(SceneObject land)
    {
        foreach (var renderer in land.AllBelow<MeshRenderer>())
            if (renderer.Bounds.Max.Y > .2f && IsByWater(renderer.WorldBounds.Center))
                renderer.Object.Layer = LayersUtils.LayerReflected;
    }

    /// <summary>Adds the stones and plants that become visible at low water.</summary>
    static async Task AddRiverBed(SceneObject low)
    {
        foreach (var group in LandData.Instance.riverBed)
            for (int i = 0; i < group.at.Length; i++)
            {
                // Some objects have two models, such as "reeds1" and "reeds2". They are used in turn.
                var thing = await App.Assets.BuildAsync(App.Assets.Has(group.model) ? group.model : group.model + (1 + i % 2));
                thing.Position = FieldSpace.ToWorld(group.at[i]) + new Vector3(0, WaterHeight, 0);
                // Turns each one differently, so that they don't look like copies.
                thing.Angles = new(0, 77 * i, 0);
                low.AddChild(thing);
            }
    }

    void BuildCliffs(Landscape.Cliff[] cliffs)
    {
        // The distance between the points of a cliff's edge, in world units. Its stones and the meadow on top must have the same points.
        const float step = .8f;
        var stone = new TerrainCliffGenerator { stoneStep = step, segments = 2, bumpCoef = .7f };
        foreach (var cliff in cliffs)
        {
            stone.polygons.Add(CreateWall(cliff));
            var top = new MeadowArea { points = cliff.outline, step = step };
            top.Object.Position = new(0, cliff.height, 0);
            top.Object.Add(new MeshRenderer { Material = CliffShaders.MeadowMaterial, CastsShadow = false });
            Object.AddChild(top);
        }
        Object.AddChild(stone);
    }

    static TerrainCliffGenerator.TerrainPolygon CreateWall(Landscape.Cliff cliff) => new()
    {
        material = CliffShaders.StoneMaterial,
        // The foot of the cliff is half a unit below the ground.
        height = cliff.height + .5f,
        // Each corner of the outline has three points: the corner itself, between two control points.
        segments = [.. cliff.outline.Chunk(3).Select((corner, i) => new TerrainCliffGenerator.TerrainPolygonSegment
        {
            tangentRight = corner[0],
            point = corner[1],
            tangentLeft = corner[2],
            size = .45f,
            // The cliff bulges at its corners, but not where its outline closes, because the two ends must meet there.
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
