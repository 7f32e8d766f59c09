using Corvane.World;

namespace Corvane.Farm;

/// <summary>The terrain of the farm and the town: its ground, its water, and its wild plants and animals.</summary>
/// <remarks>TerrainWorldComponent.Building.cs creates all parts while the scene loads. Until then, they are null. This file keeps them up to date.</remarks>
public sealed partial class TerrainWorldComponent : WorldComponent<TerrainWorldComponent>
{
    public TerrainVegetation? grass { get; private set; }
    public TerrainVegetation? flowers { get; private set; }
    public TerrainVegetation? trees { get; private set; }

    /// <summary>Small objects on the ground, such as shells and water lilies.</summary>
    public TerrainPointVegetation? perPoint { get; private set; }

    public Wildlife? wildlife { get; private set; }

    /// <summary>The rivers and lakes.</summary>
    public SplatManager? water { get; private set; }

    /// <summary>The usual state of the terrain, and the one with low water. The terrain is always in one of them.</summary>
    public IReadOnlyList<TerrainState> states { get; private set; } = [];

    /// <summary>The type of the current state.</summary>
    public TerrainType State { get; private set; }

    IEnumerable<TerrainSprites> Plants => new TerrainSprites?[] { grass, flowers, trees, perPoint }.OfType<TerrainSprites>();

    public override void WorldLoaded()
    {
        RefreshMeshes();
        // The river has little water only during one tale. Before and after it, ships must be able to sail.
        bool isLow = GlobalConfigs.Instance.tales.shallowWater is { } tale && Tales.InstanceReadonly.IsActive(tale);
        SetState(WorldController.Instance?.IsAtHome == true && isLow ? TerrainType.ShallowWater : TerrainType.Default);
        // Both subscriptions also call their handlers immediately, which shows the current state.
        Own(PlayerCity.Follow(OnDistrictChanged));
        Own(Expansions.Follow(OnExpansionsChanged));
        if (HomeSceneGrid.Get(Scene) is { } grid)
            Object.AddChild(new GroundCover(this, grid));
    }

    /// <summary>Switches the terrain to another state, such as the one with low water.</summary>
    public void SetState(TerrainType type)
    {
        State = type;
        foreach (var state in states)
            state.container?.Active = state.type == type;
        var current = states.LastOrDefault(state => state.type == type && state.container != null);
        if (current == null)
            return;
        var map = current.splatTexture;
        grass?.SetColorMask(current.grassColorMask, new(map.coef.X, map.coef.Y, map.coef.Z, map.coef.W));
        water?.ChangeMaterial(current.splatMaterial, map);
    }

    /// <summary>Returns whether a position is so close to water that an object there is reflected. False if the terrain isn't built yet.</summary>
    public bool IsByWater(Vector3 position)
    {
        // In world units. Must be smaller than WaterShaders.Reach, the largest distance that the map can store.
        const float near = 2.9f;
        return states is [var usual, ..] && WaterShaders.GetShoreDistance(usual.splatTexture, position) < near;
    }

    /// <summary>Removes wild plants from the cells that entities cover.</summary>
    /// <param name="cover">A texture with one pixel for each cell. Covered cells are white.</param>
    /// <param name="area">The area that the texture covers, in world units along x and z.</param>
    public void SetCover(Texture cover, RectF area)
    {
        foreach (var plants in Plants)
            plants.SetCover(cover, area);
    }

    /// <summary>Generates all meshes of the terrain. Must be called when the farm and the town have loaded.</summary>
    public void RefreshMeshes()
    {
        foreach (var plants in Plants)
            plants.OnWorldLoaded();
        foreach (var mesh in Object.AllBelow<IUpdatableMesh>(inactive: true).ToArray())
            mesh.Refresh();
    }

    protected override Task OnLoadScene() => Build();

    void OnDistrictChanged()
    {
        foreach (var plants in Plants)
            plants.SetLastDistrict(PlayerCity.InstanceReadonly.lastDistrict);
    }

    void OnExpansionsChanged()
    {
        var land = GlobalConfigs.Instance.homeScene.expansions;
        var (open, colored) = ExpansionMasks.Create([.. land.Select((area, id) => (Expansions.InstanceReadonly.GetState((ExpansionId)id), area.initial))]);
        foreach (var plants in Plants)
            plants.SetExpansionMask(open);
        // Plants are darker on closed land. Small objects, such as shells, aren't.
        foreach (var plants in Plants.OfType<TerrainVegetation>())
            plants.SetExpansionColoredMask(colored);
        wildlife?.UpdateAreas();
    }
}
