using Corvane.Modules;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>The land on which farm and town stand: its ground, its water, and all that grows wild.</summary>
public sealed partial class TerrainWorldComponent : WorldComponent<TerrainWorldComponent>
{
    /// <summary>By the place of each area in the configuration.</summary>
    static IEnumerable<(Expansions.UnlockState, bool)> Areas =>
        GlobalConfigs.Instance.homeScene.expansions.Select((area, id) => (Expansions.InstanceReadonly.GetState((ExpansionId)id), area.initial));

    public TerrainVegetation? grass { get; private set; }

    public TerrainVegetation? flowers { get; private set; }

    public TerrainVegetation? trees { get; private set; }

    public TerrainPointVegetation? perPoint { get; private set; }

    public Wildlife? wildlife { get; private set; }

    public SplatManager? water { get; private set; }

    /// <summary>One for each type.</summary>
    public IReadOnlyList<TerrainState> states { get; private set; } = [];

    IEnumerable<TerrainSprites> Plants => new TerrainSprites?[] { grass, flowers, trees, perPoint }.OfType<TerrainSprites>();

    public override void WorldLoaded()
    {
        RefreshMeshes();
        // Ships sail before that tale and after it.
        bool isLow = GlobalConfigs.Instance.tales.shallowWater is { } tale && Tales.InstanceReadonly.IsActive(tale);
        SetState(WorldController.Instance?.IsAtHome == true && isLow ? TerrainType.ShallowWater : TerrainType.Default);
        // Both call back at once.
        Own(PlayerCity.Follow(OnDistrictChanged));
        Own(Expansions.Follow(OnExpansionsChanged));
        if (HomeSceneGrid.Get(Scene) is { } grid)
            Object.AddChild(new GroundCover(this, grid));
    }

    /// <summary>Shows one look of the land in place of the one before.</summary>
    public void SetState(TerrainType type)
    {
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

    /// <summary>The water shows what stands there. False while the land isn't built yet.</summary>
    public bool IsByWater(Vector3 place)
    {
        // The map of the shores reaches a little further.
        const float Near = 2.9f;
        return states is [var usual, ..] && usual.splatTexture.At(place.ToVector2()).R > .5f - Near / 2 / WaterShaders.Reach;
    }

    /// <summary>Where buildings leave no room for grass.</summary>
    /// <param name="cover">White where something stands.</param>
    /// <param name="place">What the picture covers, along x and z.</param>
    public void SetCover(Texture cover, RectF place)
    {
        foreach (var plants in Plants)
            plants.SetCover(cover, place);
    }

    /// <summary>Makes all shapes of the land, once the scene has its farm and its town.</summary>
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
        var (open, colored) = ExpansionMasks.Of([.. Areas]);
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
