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

    /// <summary>Shows the player where an item is found on this map.</summary>
    /// <returns>Null if the item isn't found on this map.</returns>
    public Task? ShowItemSources(ItemStack stack)
    {
        if (ExpeditionSceneGoalHint.Get(Scene) is not { } hint)
            return null;
        if (stack.stackType == StackType.ExpeditionItem)
            return stack.expeditionItemNode is IExpeditionItemProducer producer ? hint.ShowNode(producer) : null;
        ExpeditionEntityBehaviour[] sources = stack.stackType == StackType.ExpeditionCommonItem
            ? [.. Entities.Where(entity =>
                entity.Spawned && entity is ExpeditionObstacleBehaviour obstacle && obstacle.Data.reward.Any(reward => reward.EqualsType(stack)))]
            : [];
        return sources.Length > 0 ? hint.ShowEntities(sources, showPath: true) : null;
    }

    protected override async Task OnLoadScene()
    {
        var grid = (await ExpeditionSceneGrid.GetAsync(this, Scene))!;
        // Entities that were never visible get no OnDestroy, so they must be despawned here.
        Own(() =>
        {
            foreach (var entity in Entities)
                entity.Despawn();
        });
        var spawning = new List<Task>();
        foreach (var group in SceneData.places)
            foreach (var id in group.ids)
            {
                var entity = CreateEntity(group, id);
                if (ExpeditionScenes.InstanceReadonly.IsCleared(SceneData, id))
                {
                    foreach (var cell in entity.Cells)
                        grid[cell].AddFlag(ExpeditionSceneGrid.Flags.Blocked);
                    continue;
                }
                Object.AddChild(entity);
                _entityById.Add(id, entity);
                spawning.Add(entity.Spawn(Scene));
            }
        await Task.WhenAll(spawning);
    }

    ExpeditionEntityBehaviour CreateEntity(ExpeditionObjectGroup group, SceneId id) => group.entity switch
    {
        ExpeditionObstacleData obstacle => new ExpeditionObstacleBehaviour(obstacle, id, isOneOfAKind: group.ids.Length == 1),
        ExpeditionBuildingData building => new ExpeditionBuildingBehaviour(building, id, SceneData.landmarks.Contains(id)),
        _ => throw new ArgumentException($"{group.entity} is neither an obstacle nor a building."),
    };
}
