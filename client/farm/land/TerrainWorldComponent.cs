using Corvane.World;

namespace Corvane.Farm;

/// <summary>The terrain of the farm and the town: ground, water, wild plants and animals. All parts are null until the scene has loaded them.</summary>
public sealed partial class TerrainWorldComponent : WorldComponent<TerrainWorldComponent>
{
    public TerrainVegetation? grass { get; private set; }
    public TerrainVegetation? flowers { get; private set; }
    public TerrainVegetation? trees { get; private set; }

    /// <summary>Small objects on the ground, such as shells and water lilies.</summary>
    public TerrainPointVegetation? perPoint { get; private set; }

    public Wildlife? wildlife { get; private set; }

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
