using Corvane.Modules;
using Corvane.World;

namespace Corvane.Farm;

/// <summary>What the player has on the farm, as entities of the world.</summary>
public sealed class GameScenePlayerMap : WorldComponent<GameScenePlayerMap>
{
    readonly Dictionary<SceneId, PlayerEntityBehaviour> _playerEntities = [];
    readonly Dictionary<ItemId, List<PlayerEntityBehaviour>> _playerEntitiesByData = [];
    readonly List<ExpansionBehaviour> _expansions = [];

    /// <summary>Where roads can lie.</summary>
    public Dictionary<Vector2Int, RoadCell> RoadCells { get; } = [];

    /// <summary>The crop that players probably want again.</summary>
    public FileId LastSown { get; set; }

    public IEnumerable<PlayerEntityBehaviour> PlayerEntities => _playerEntities.Values.Where(entity => !entity.IsDestroyed);

    /// <summary>Some factory is ready for its next upgrade, and the player can pay for it.</summary>
    public bool CanUpgradeFactory
    {
        get
        {
            foreach (var entity in _playerEntities.Values)
                if (entity is FactoryEntityBehaviour { IsDestroyed: false, Unlocked: true, IsBuilt: true, CanUpgrade: true })
                    return true;
            return false;
        }
    }

    /// <summary>By their ids.</summary>
    public IReadOnlyList<ExpansionBehaviour> Expansions => _expansions;

    public PlayerEntityBehaviour? GetEntity(SceneId id) => _playerEntities.GetValueOrDefault(id);

    /// <summary>The first of its kind.</summary>
    public PlayerEntityBehaviour? GetEntity(ItemId itemId) => GetEntities(itemId).FirstOrDefault();

    /// <summary>What stands on a point of the ground, in cells of the farm.</summary>
    public PlayerEntityBehaviour? GetEntity(Vector2 field) =>
        HomeSceneGrid.Get(Scene)?.GetEntity((int)MathF.Floor(field.X), (int)MathF.Floor(field.Y)) as PlayerEntityBehaviour;

    /// <summary>The block of a road that lies there.</summary>
    public RoadBehaviour? GetRoad(Vector2 field) =>
        RoadCells.GetValueOrDefault(new((int)MathF.Floor(field.X), (int)MathF.Floor(field.Y))) is { IsEmpty: false } road ? road.RoadBeh : null;

    /// <summary>All of a kind, in the order in which they came.</summary>
    public IReadOnlyList<PlayerEntityBehaviour> GetEntities(ItemId itemId) => _playerEntitiesByData.TryGetValue(itemId, out var entities) ? entities : [];

    /// <summary>All of a kind along a winding way, column by column, as a hand would pass over them.</summary>
    public IEnumerable<PlayerEntityBehaviour> GetEntitiesOrderByColumn(ItemId itemId) => GetEntities(itemId)
        .GroupBy(entity => entity.position.X)
        .OrderByDescending(column => column.Key)
        .SelectMany((column, index) => index % 2 == 0 ? column.OrderByDescending(entity => entity.position.Y) : column.OrderBy(entity => entity.position.Y));

    public ExpansionBehaviour? GetExpansion(ExpansionId id) => _expansions.At((int)id);

    /// <summary>The land under a point of the ground, in cells of the farm.</summary>
    public ExpansionBehaviour? GetExpansion(Vector2 field) => _expansions.Find(land => land.Contains(field));

    /// <summary>Shows something that has just come into the profile.</summary>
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
        // A newer one may have taken its id.
        if (GetEntity(entity.SceneId) == entity)
            _playerEntities.Remove(entity.SceneId);
        _playerEntitiesByData.GetValueOrDefault(entity.Data.itemId)?.Remove(entity);
    }

    protected override async Task OnLoadScene()
    {
        // What stands on land asks whether it is open.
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
        from place in kind.at
        select Object.AddChild(new ObstacleBehaviour(kind.model) { position = place }).Spawn(Scene));

    /// <summary>One that can't be shown doesn't keep the others from it.</summary>
    async Task TryCreate(SceneId id)
    {
        try
        {
            await Create(id);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }
}
