using Corvane.World;

namespace Corvane.Farm;

/// <summary>The terrain of the farm and the town: its ground, its water, and its wild plants and animals.</summary>
public sealed partial class TerrainWorldComponent : WorldComponent<TerrainWorldComponent>
{
    /// <summary>The state of each piece of the farm's land, and whether it was open from the start. Sorted by the land's ids.</summary>
    static IEnumerable<(Expansions.UnlockState, bool)> Areas =>
        GlobalConfigs.Instance.homeScene.expansions.Select((area, id) => (Expansions.InstanceReadonly.GetState((ExpansionId)id), area.initial));

    public TerrainVegetation? grass { get; private set; }

    public TerrainVegetation? flowers { get; private set; }

    public TerrainVegetation? trees { get; private set; }

    public TerrainPointVegetation? perPoint { get; private set; }

    public Wildlife? wildlife { get; private set; }

    public SplatManager? water { get; private set; }

    public IReadOnlyList<TerrainState> states { get; private set; } = [];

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
        {
            if (state.container == null)
                continue;
            state.container.Active = state.type == type;
            if (state.type != type)
                continue;
            grass?.SetColorMask(state.grassColorMask, MapArea(state.splatTexture));
            water?.ChangeMaterial(state.splatMaterial, state.splatTexture);
        }
    }

    /// <summary>Returns whether a position is so close to water that an object there is reflected. False if the terrain isn't built yet.</summary>
    public bool IsByWater(Vector3 position)
    {
        // The distance at which water reflects objects, in world units. Must be smaller than the largest distance that the map of the shores can store.
        const float Near = 2.9f;
        return states is [var usual, ..] && usual.splatTexture.At(position.ToVector2()).R > .5f - Near / 2 / WaterShaders.Reach;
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
        var (open, colored) = ExpansionMasks.Create([.. Areas]);
        foreach (var plants in Plants)
        {
            plants.SetExpansionMask(open);
            if (plants != perPoint)
                plants.SetExpansionColoredMask(colored);
        }
        wildlife?.UpdateAreas();
    }

    static RectF MapArea(TextureBuffer map) => new(map.coef.X, map.coef.Y, map.coef.Z, map.coef.W);
}
