using Corvane.World;

namespace Corvane.Farm;

// The rivers and lakes. Rivers have two water levels, and each of these is a state of the terrain, with objects that are visible only then.
public sealed partial class TerrainWorldComponent
{
    /// <summary>The height of the water's surface, in world units. It is slightly above the sand.</summary>
    const float WaterHeight = .028f;

    public SplatManager? water { get; private set; }

    /// <summary>The usual state of the terrain, and the one with low water. The terrain is always in one of them.</summary>
    public IReadOnlyList<TerrainState> states { get; private set; } = [];

    public TerrainType State { get; private set; }

    public void SetState(TerrainType type)
    {
        State = type;
        foreach (var state in states)
        {
            state.container?.Active = state.type == type;
            if (state.type != type || state.container == null)
                continue;
            var map = state.splatTexture;
            grass?.SetColorMask(state.grassColorMask, area: new(map.coef.X, map.coef.Y, map.coef.Z, map.coef.W));
            water?.ChangeMaterial(state.splatMaterial, map);
        }
    }

    /// <summary>Returns whether a position is so close to water that an object there is reflected. False if the terrain isn't built yet.</summary>
    public bool IsByWater(Vector3 position)
    {
        // In world units. Must be smaller than WaterShaders.Reach, the largest distance that the map can store.
        const float near = 2.9f;
        return states is [var usual, ..] && WaterShaders.GetShoreDistance(usual.splatTexture, position) < near;
    }

    async Task AddWater(Landscape.Waters waters, SceneObject land)
    {
        water = Object.AddChild(new SplatManager { size = new(waters.area.width, waters.area.height) });
        foreach (var (outline, current) in waters.outlines.Zip(waters.currents))
            water.Object.AddChild(CreateWaterArea(outline, current));
        var usual = CreateState(TerrainType.Default, waters.CreateMap(waters.full, []));
        var low = CreateState(TerrainType.ShallowWater, waters.CreateMap(waters.low, waters.puddles));
        states = [usual, low];
        MoveBoats(land, usual.container!, low.container!);
        // Comes after the states, because their maps contain the shores, and after MoveBoats, so that the water doesn't reflect the boats.
        Reflect(land);
        await AddRiverBed(low.container!);
    }

    SimpleArea CreateWaterArea(Vector3[] outline, Vector3[] current)
    {
        SimpleArea area = current.Length == 0
            ? new WaterLakeArea { points = outline, centerOfLake = outline.Aggregate((sum, next) => sum + next) / outline.Length }
            : new WaterRiverArea { points = outline, direction = AddCurrent(current) };
        area.Object.Add(new MeshRenderer { CastsShadow = false });
        area.Object.Position = new(0, WaterHeight, 0);
        return area;
    }

    WaterDirection AddCurrent(Vector3[] course)
    {
        var curve = Object.AddChild(new Bezier3D { points = course });
        return Object.AddChild(new WaterDirection { bezier3D = curve });
    }

    TerrainState CreateState(TerrainType type, TextureBuffer map) => new(
        type, container: Object.AddChild(new SceneObject(type.ToString())), grassColorMask: null,
        splatMaterial: Own(new Material(WaterShaders.River) { Name = type.ToString() }), splatTexture: Own(map));

    /// <summary>Makes the boats visible only at the usual water level, and adds stranded copies of them for low water.</summary>
    /// <param name="land">The model of the land. Its small objects are parts with the names of their own models, such as "boat".</param>
    static void MoveBoats(SceneObject land, SceneObject usual, SceneObject low)
    {
        foreach (var boat in land.AllBelow<MeshRenderer>().ToArray().Where(renderer => renderer.Object.Name == "boat"))
        {
            var stranded = low.AddChild(new MeshRenderer { Mesh = boat.Mesh, FarMesh = boat.FarMesh }).Object;
            // Each boat lies on the sand, a little askew, and points in another direction.
            stranded.Position = boat.Object.Position with { Y = .05f };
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
            foreach (var (i, position) in group.at.Index())
            {
                // Neighbours must not look alike: each is turned differently, and if there are two models, such as "reeds1" and "reeds2", they alternate.
                string model = App.Assets.Has(group.model) ? group.model : group.model + (1 + i % 2);
                var thing = await App.Assets.BuildAsync(model);
                thing.Position = FieldSpace.ToWorld(position) + new Vector3(0, WaterHeight, 0);
                thing.Angles = new(0, 77 * i, 0);
                low.AddChild(thing);
            }
    }
}
