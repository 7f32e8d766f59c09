using Corvane.World;

namespace Corvane.Games;

/// <summary>Manages the buildings and obstacles on the map of an expedition, except for obstacles that were already cleared when the map was loaded.</summary>
public sealed class ExpeditionPlayerMap : WorldComponent<ExpeditionPlayerMap>
{
    readonly Dictionary<SceneId, ExpeditionEntityBehaviour> _entityById = [];

    ExpeditionSceneData SceneData => ((ExpeditionScene)Scene).SceneData;

    public IEnumerable<ExpeditionEntityBehaviour> Entities => _entityById.Values;

    /// <summary>Returns an entity, or null if it belongs to another map or was already cleared when the map was loaded.</summary>
    public ExpeditionEntityBehaviour? GetEntity(SceneIdRef reference) => SceneData.Equals(reference.scene) ? GetEntity(reference.id) : null;

    public ExpeditionEntityBehaviour? GetEntity(SceneId id) => _entityById.GetValueOrDefault(id);

    public IEnumerable<ExpeditionEntityBehaviour> GetEntities(ItemId data) => Entities.Where(entity => entity.Data.itemId == data);

    /// <summary>Shows where an item is found on this map, or returns null if it isn't found here. Items that nodes produce always count as found.</summary>
    public Task? ShowItemSources(ItemStack stack)
    {
        if (ExpeditionSceneGoalHint.Get(Scene) is not { } hint)
            return null;
        if (stack.expeditionItemNode is IExpeditionItemProducer producer)
            return hint.ShowNode(producer);
        if (stack.stackType != StackType.ExpeditionCommonItem)
            return null;
        ExpeditionObstacleBehaviour[] sources = [.. Entities.OfType<ExpeditionObstacleBehaviour>()
            .Where(obstacle => obstacle.Spawned && obstacle.Data.reward.Any(reward => reward.EqualsType(stack)))];
        return sources.Length > 0 ? hint.ShowEntities(sources, showPath: true) : null;
    }

    protected override async Task OnLoadScene()
    {
        var grid = (await ExpeditionSceneGrid.GetAsync(this, Scene))!;
        await Task.WhenAll(SceneData.places.SelectMany(group => group.ids.Select(id => Add(CreateEntity(group, id), grid))));
    }

    /// <summary>Adds an entity to the map. If it is an obstacle that was already cleared, only marks its cells.</summary>
    Task Add(ExpeditionEntityBehaviour entity, ExpeditionSceneGrid grid)
    {
        if (ExpeditionScenes.InstanceReadonly.IsCleared(SceneData, entity.SceneId))
        {
            // The avatar can't stand there until FogOfWar finds a path to the cells that is wide enough.
            foreach (var cell in entity.Cells)
                grid[cell].AddFlag(ExpeditionSceneGrid.Flags.Blocked);
            return Task.CompletedTask;
        }
        Object.AddChild(entity);
        _entityById.Add(entity.SceneId, entity);
        // Entities that were never visible get no OnDestroy, so the map must despawn them.
        Own(entity.Despawn);
        return entity.Spawn(Scene);
    }

    ExpeditionEntityBehaviour CreateEntity(ExpeditionObjectGroup group, SceneId id) => group.entity switch
    {
        ExpeditionObstacleData obstacle => new ExpeditionObstacleBehaviour(obstacle, id, isOneOfAKind: group.ids.Length == 1),
        ExpeditionBuildingData building => new ExpeditionBuildingBehaviour(building, id, SceneData.landmarks.Contains(id)),
        _ => throw new ArgumentException($"{group.entity} is neither an obstacle nor a building."),
    };
}
