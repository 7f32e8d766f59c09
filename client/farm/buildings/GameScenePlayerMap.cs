using Corvane.World;

namespace Corvane.Farm;

/// <summary>Creates and finds the entities of the farm: its land, its roads, and everything that the player has built there.</summary>
public sealed class GameScenePlayerMap : WorldComponent<GameScenePlayerMap>
{
    readonly Dictionary<SceneId, PlayerEntityBehaviour> _playerEntities = [];
    readonly Dictionary<ItemId, List<PlayerEntityBehaviour>> _playerEntitiesByData = [];
    readonly List<ExpansionBehaviour> _expansions = [];

    /// <summary>The cells on which the player can build roads, by their positions.</summary>
    public Dictionary<Vector2Int, RoadCell> RoadCells { get; } = [];

    /// <summary>The crop that the player last chose to sow. The panel for fields preselects it.</summary>
    public FileId LastSown { get; set; }

    public IEnumerable<PlayerEntityBehaviour> PlayerEntities => _playerEntities.Values.Where(entity => !entity.IsDestroyed);

    public bool CanUpgradeFactory =>
        PlayerEntities.Any(entity => entity is FactoryEntityBehaviour { Unlocked: true, IsBuilt: true, CanUpgrade: true });

    /// <summary>All pieces of the farm's land, in the order of their ids.</summary>
    public IReadOnlyList<ExpansionBehaviour> Expansions => _expansions;

    public PlayerEntityBehaviour? GetEntity(SceneId id) => _playerEntities.GetValueOrDefault(id);

    /// <summary>Returns the first entity of this type, such as the first field, or null.</summary>
    public PlayerEntityBehaviour? GetEntity(ItemId itemId) => GetEntities(itemId).FirstOrDefault();

    public PlayerEntityBehaviour? GetEntity(Vector2 field) =>
        HomeSceneGrid.Get(Scene)?.GetEntity((int)MathF.Floor(field.X), (int)MathF.Floor(field.Y)) as PlayerEntityBehaviour;

    /// <summary>Returns the object that draws the road at a position, or null if there is no road.</summary>
    public RoadBehaviour? GetRoad(Vector2 field) =>
        RoadCells.GetValueOrDefault(new((int)MathF.Floor(field.X), (int)MathF.Floor(field.Y))) is { IsEmpty: false } road ? road.RoadBeh : null;

    /// <summary>Returns all entities of a type, such as all fields, the oldest first.</summary>
    public IReadOnlyList<PlayerEntityBehaviour> GetEntities(ItemId itemId) => _playerEntitiesByData.TryGetValue(itemId, out var entities) ? entities : [];

    /// <summary>Returns all entities of a type in a zigzag order, column by column, so that a single sweep of the pointer can reach them.</summary>
    public IEnumerable<PlayerEntityBehaviour> GetEntitiesOrderByColumn(ItemId itemId) => GetEntities(itemId)
        .GroupBy(entity => entity.position.X)
        .OrderByDescending(column => column.Key)
        .SelectMany((column, index) => index % 2 == 0 ? column.OrderByDescending(entity => entity.position.Y) : column.OrderBy(entity => entity.position.Y));

    public ExpansionBehaviour? GetExpansion(ExpansionId id) => _expansions.At((int)id);

    /// <summary>Returns the piece of land at a position, or null.</summary>
    public ExpansionBehaviour? GetExpansion(Vector2 field) => _expansions.Find(land => land.Contains(field));

    public async Task<PlayerEntityBehaviour> Create(SceneId id)
    {
        var entity = Object.AddChild(EntityExtensions.CreateEntity(PlayerMap.InstanceReadonly.objects[id]!.data!));
        entity.Setup(id);
        await entity.Spawn(Scene);
        return entity;
    }

    public void RegisterEntity(PlayerEntityBehaviour entity)
    {
        _playerEntities[entity.SceneId] = entity;
        _playerEntitiesByData.AddToList(entity.Data.itemId, entity);
    }

    public void UnregisterEntity(PlayerEntityBehaviour entity)
    {
        // Keeps a newer entity that already has the same id.
        if (GetEntity(entity.SceneId) == entity)
            _playerEntities.Remove(entity.SceneId);
        _playerEntitiesByData.GetValueOrDefault(entity.Data.itemId)?.Remove(entity);
    }

    protected override async Task OnLoadScene()
    {
        // The order matters: land needs the grid, and entities check whether their land is unlocked.
        await HomeSceneGrid.GetAsync(this, Scene);
        for (int id = 0; id < GlobalConfigs.Instance.homeScene.expansions.Length; id++)
            _expansions.Add(Object.AddChild(new ExpansionBehaviour((ExpansionId)id)));
        await Task.WhenAll(_expansions.Select(land => land.Spawn(Scene)));
        await SpawnObstacles();
        await Task.WhenAll(LandData.Instance.roadBlocks.Select(block => Object.AddChild(new RoadBehaviour(block)).Spawn(Scene)));
        await Task.WhenAll(PlayerMap.InstanceReadonly.objects.Keys.ToArray().Select(TryCreate));
        _expansions.ForEach(land => land.UpdateState());
    }

    Task SpawnObstacles() => Task.WhenAll(
        from kind in LandData.Instance.landmarks
        from position in kind.at
        select Object.AddChild(new ObstacleBehaviour(kind.model) { position = position }).Spawn(Scene));

    /// <summary>Creates an entity. Logs exceptions, so that the other entities load even if one fails.</summary>
    Task TryCreate(SceneId id) => Guard.RunAsync(() => Create(id), this);
}
