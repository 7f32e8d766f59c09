using Corvane.Modules;

namespace Corvane;

/// <summary>What the player has on the farm, as entities of the world.</summary>
public sealed class GameScenePlayerMap : Component
{
    readonly Dictionary<SceneId, PlayerEntityBehaviour> _entities = [];
    readonly List<ExpansionBehaviour> _closed = [];

    /// <summary>The crop that players probably want again.</summary>
    public FileId LastSown { get; set; }

    public IReadOnlyCollection<PlayerEntityBehaviour> PlayerEntities => _entities.Values;

    public PlayerEntityBehaviour? GetEntity(SceneId id) => _entities.GetValueOrDefault(id);

    /// <summary>What stands on a point of the ground, in cells of the farm.</summary>
    public PlayerEntityBehaviour? GetEntity(Vector2 field)
    {
        foreach (var (_, entity) in _entities)
            if (entity.Footprint.Contains(field))
                return entity;
        return null;
    }

    /// <summary>The closed land under a point of the ground.</summary>
    public ExpansionBehaviour? GetExpansion(Vector2 field) => _closed.Find(land => !land.IsDestroyed && land.Contains(field));

    /// <summary>It has left the profile.</summary>
    public void Remove(PlayerEntityBehaviour entity)
    {
        _entities.Remove(entity.SceneId);
        entity.DestroyObject();
    }

    /// <summary>One that can't be shown doesn't keep the others from it.</summary>
    public Task LoadScene() => Task.WhenAll(
    [
        .. GlobalConfigs.Instance.homeScene.expansions.Select((_, id) => SpawnExpansion((ExpansionId)id)),
        .. PlayerMap.InstanceReadonly.objects.Select(record => TrySpawn(record.Key, record.Value)),
    ]);

    public async Task<PlayerEntityBehaviour> Spawn(SceneId id, PlayerEntity record)
    {
        var entity = EntityExtensions.CreateEntity(record.data!);
        _entities[id] = entity;
        Object.AddChild(entity);
        await entity.Spawn(id, record);
        return entity;
    }

    Task SpawnExpansion(ExpansionId id)
    {
        var land = Object.AddChild(new ExpansionBehaviour(id));
        _closed.Add(land);
        return land.Spawn();
    }

    async Task TrySpawn(SceneId id, PlayerEntity record)
    {
        try
        {
            await Spawn(id, record);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, this);
        }
    }
}
